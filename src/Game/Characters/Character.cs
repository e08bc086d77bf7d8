namespace Kestrane.Ombrix;

/// <summary>The model of a character. Its layout animates the events that are raised here.</summary>
public sealed class Character : Component, ICharacter
{
    [SceneData] internal SoundSource audioSource = null!;

    /// <summary>The meshes that are tinted while the character is locked.</summary>
    [SceneData] internal List<MeshView> meshs = [];

    /// <summary>How far from a pillar's middle the character slows down, and how far from the end of a bridge it notices the end.</summary>
    [SceneData] internal float almostDoneDistance, almostFallDistance;

    public readonly SceneEvent OnStartAiming = new(), OnFinishAiming = new(), OnStartMoving = new(), OnFinishMoving = new();
    public readonly SceneEvent OnAlmostFinishMoving = new(), OnAlmostFinishMovingFail = new();
    public readonly SceneEvent OnHitGood = new(), OnHitGreat = new(), OnHitPerfect = new();
    public readonly SceneEvent OnFallDown = new(), OnFallDownLeft = new(), OnFallDownRight = new(), OnRevive = new();
    public readonly SceneEvent OnCoinCollected = new(), OnLevelComplete = new();
    public readonly SceneEvent OnRemoved = new(), OnSelect = new(), OnUnlock = new();

    /// <summary>A raid begins.</summary>
    public readonly SceneEvent OnSocialStart = new();

    /// <summary>The character has left the scene, so its object can be removed.</summary>
    public event Action<SceneObject>? OnDeactivate;

    public override void Started()
    {
        base.Started();
        OnLevelComplete.Add(ResetRotation);
    }

    public void SetCharacterColor(Color color)
    {
        foreach (MeshView mesh in meshs)
            mesh.Material.Color = color;
    }

    public void Select() => OnSelect.Raise();
    public void Unlock() => OnUnlock.Raise();
    public void Remove() => OnRemoved.Raise();
    public void Deactivate() => OnDeactivate.Raise(SceneObject);
    public void ResetRotation() => Transform.LocalRotation = Quaternion.Identity;
    public void SetAudioGroup(string group) => audioSource.Group = group;
}
