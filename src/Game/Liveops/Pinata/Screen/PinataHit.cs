namespace Kestrane.Ombrix;

/// <summary>Over the stage: each tap on what hangs there is a hit, and whoever holds on hits again, faster and faster.</summary>
public sealed class PinataHit : Component, IPressTarget
{
    /// <summary>Seconds until a press repeats, and then between two hits, at first and in the end.</summary>
    private const float HOLD = 0.4f, SLOW = 0.3f, FAST = 0.11f, SPEED_UP = 1.2f;

    [SceneData] internal HitStage stage = null!;
    [SceneData] internal CanvasGroup controls = null!;

    /// <summary>Where it was hit: metres from its middle, as seen.</summary>
    public readonly SceneEvent<Vector2> OnHit = new();

    /// <summary>It can't be hit now.</summary>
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
