namespace Kestrane.Ombrix;

/// <summary>Shows a character that the player can turn. A locked one is only a dark shape.</summary>
public sealed class CharacterUI : Component
{
    [SceneData] internal Color LockColor = new(70, 84, 110), UnLockColor = Color.White;
    [SceneData] internal Rotator rotator = null!;

    public readonly SceneEvent OnLock = new(), OnUnLock = new();

    /// <param name="isUnlockCharacter">The character is being won right now.</param>
    public void Render(ICharacter character, bool isLocked, bool isUnlockCharacter)
    {
        ResetCharacterPosition(isResetNow: true);
        character.SetCharacterColor(isLocked ? LockColor : UnLockColor);
        (isLocked ? OnLock : OnUnLock).Raise();
        if (isUnlockCharacter)
            character.Unlock();
        character.SceneObject.SetActive(true);
    }

    /// <summary>Turns the character back to the front, at once or with an animation.</summary>
    public void ResetCharacterPosition(bool isResetNow) => rotator.ResetPoition(isResetNow);
}
