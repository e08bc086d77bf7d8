namespace Kestrane.Ombrix;

internal sealed class TabButtonTimerLayout : CanvasLayout<TabButtonTimer>
{
    protected override void Build(Rect root, TabButtonTimer timers) => timers.defaultTimer = root.Countdown();
}
