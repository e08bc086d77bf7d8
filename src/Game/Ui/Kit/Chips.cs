namespace Kestrane.Ombrix;

/// <summary>Small dark plates for a word, a number or a time.</summary>
internal static class Chips
{
    public static Rect Chip(this Component parent) => parent.Row(padding: new(16f, 4f, 16f, 8f)).Background("timeChip");

    /// <summary>Is seen while it runs, and breathes when little time is left.</summary>
    public static Timer Countdown(this Component parent)
    {
        Timer timer = parent.Chip().Hidden().With<Timer>();
        timer.text = timer.Text("", Look.Caption);
        timer.supportWholeHors = true;
        timer.OnFinishSoon.Add(() => timer.Breathes());
        return timer;
    }
}
