namespace Kestrane.Ombrix;

internal sealed class TabButtonTimerLayout : CanvasLayout<TabButtonTimer>
{
    protected override void Build(Rect root, TabButtonTimer timers)
    {
        Rect chip = root.Row(padding: new(20f, 6f, 20f, 10f)).Background("timeChip").Hidden();
        timers.defaultTimer = chip.With<Timer>();
        timers.defaultTimer.text = chip.Text("", Look.Caption);
        timers.defaultTimer.supportWholeHors = true;
    }
}
