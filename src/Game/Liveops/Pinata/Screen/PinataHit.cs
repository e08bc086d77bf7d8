namespace Kestrane.Ombrix;

/// <summary>Covers the stage: each tap on the toy is a hit, and holding repeats the hits faster and faster.</summary>
public sealed class PinataHit : Component, IPressTarget
{
    /// <summary>Seconds until a held press repeats, between two hits at first and at the end, and until the fastest pace is reached.</summary>
    private const float HOLD = 0.4f, SLOW = 0.3f, FAST = 0.11f, SPEED_UP = 1.2f;

    [SceneData] internal HitStage stage = null!;
    [SceneData] internal CanvasGroup controls = null!;

    /// <summary>Raised with the place of the hit: metres from the toy's middle, as the player sees it.</summary>
    public readonly SceneEvent<Vector2> OnHit = new();

    /// <summary>Raised when the toy is pressed while it can't be hit.</summary>
    public readonly SceneEvent OnHitLock = new();

    private float heldSeconds, nextHit;
    private bool isHeld;

    public bool IsLocked { get; set; } = true;

    public override void Update(float deltaTime)
    {
        if (!isHeld)
            return;

        heldSeconds += deltaTime;
        if (heldSeconds < nextHit)
            return;

        nextHit = heldSeconds + float.Lerp(SLOW, FAST, Math.Clamp((heldSeconds - HOLD) / SPEED_UP, 0f, 1f));
        isHeld = !IsLocked && Strike(Host.Input.Pointer.Position);
    }

    void IPressTarget.Press(Vector2 windowPoint) => (isHeld, heldSeconds, nextHit) = (Strike(windowPoint), 0f, HOLD);

    void IPressTarget.Release(Vector2 windowPoint) => isHeld = false;

    private bool Strike(Vector2 windowPoint)
    {
        if (!controls.IsInteractable || stage.FindAim(windowPoint) is not { } aim)
            return false;

        if (IsLocked)
            OnHitLock.Raise();
        else
            OnHit.Raise(aim);
        return true;
    }
}
