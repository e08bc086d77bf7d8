namespace Kestrane.Ombrix;

/// <summary>Where a character stands to be looked at: it can be turned, and is only a dim figure while it is locked.</summary>
public sealed class CharacterUI : Component
{
    [SceneData] internal Color LockColor = new(70, 84, 110), UnLockColor = Color.White;
    [SceneData] internal Rotator rotator = null!;

    public readonly SceneEvent OnLock = new(), OnUnLock = new();

    /// <param name="isUnlockCharacter">This is the moment in which it is won.</param>
    public void Render(ICharacter character, bool isLocked, bool isUnlockCharacter)
    {
        ResetCharacterPosition(isResetNow: true);
        character.SetCharacterColor(isLocked ? LockColor : UnLockColor);
        (isLocked ? OnLock : OnUnLock).Raise();
        if (isUnlockCharacter)
            character.Unlock();
        character.SceneObject.SetActive(true);
    }

    /// <summary>As it stood at first: at once, or with a motion.</summary>
    public void ResetCharacterPosition(bool isResetNow) => rotator.ResetPoition(isResetNow);
}
