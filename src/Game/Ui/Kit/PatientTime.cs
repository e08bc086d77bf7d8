namespace Kestrane.Ombrix;

/// <summary>One countdown of many: it is seen in its last hours, and before them in its turn. Without <see cref="TimeTurns"/> above it, always.</summary>
internal sealed class PatientTime : Component
{
    private const float FADE_SECONDS = 0.25f;

    /// <summary>Knows which time it is.</summary>
    [SceneData] internal HurryLook look = null!;
    [SceneData] internal CanvasGroup group = null!;

    private bool takesTurns;

    public bool HasTurn { get; set; }

    public bool IsWaiting => SceneObject.IsActiveInScene && IsInWindow && look.followed is { active: true } && !IsSoon;

    /// <summary>The other pages of the menu lie beside it.</summary>
    private bool IsInWindow => Transform.WindowPoint.X >= 0f && Transform.WindowPoint.X <= Host.App.WindowSize.X;

    private bool IsSoon => look.followed is { } timer && timer.GetTimer() <= TimeSpan.FromHours(Chips.SOON_HOURS).TotalSeconds;

    public override void Enabled()
    {
        base.Enabled();
        takesTurns = SceneObject.GetAbove<TimeTurns>() is not null;
        group.Alpha = takesTurns && !HasTurn && !IsSoon ? 0f : 1f;
    }

    public override void Update(float deltaTime)
    {
        float step = deltaTime / FADE_SECONDS;
        group.Alpha = Math.Clamp(group.Alpha + (!takesTurns || HasTurn || IsSoon ? step : -step), 0f, 1f);
    }
}
