namespace Kestrane.Ombrix;

/// <summary>
/// One of several countdowns that are shown in turn. In its last hours it is always visible, as well as when there is no
/// <see cref="TimeTurns"/> above it.
/// </summary>
internal sealed class PatientTime : Component
{
    private const float FADE_SECONDS = 0.25f;

    /// <summary>Provides the timer that is shown.</summary>
    [SceneData] internal HurryLook look = null!;
    [SceneData] internal CanvasGroup group = null!;

    private bool takesTurns;

    public bool HasTurn { get; set; }

    public bool IsWaiting => SceneObject.IsActiveInScene && IsInWindow && look.followed is { active: true } && !IsSoon;

    /// <summary>The menu's other pages lie beside the window.</summary>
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
