namespace Kestrane.Ombrix;

/// <summary>Small dark plates for a word, a number or a time.</summary>
internal static class Chips
{
    public static Rect Chip(this Component parent) => parent.Row(padding: new(16f, 4f, 16f, 8f)).Background("timeChip");

    /// <summary>The last hours of an event or an offer.</summary>
    public const int SOON_HOURS = 3;

    /// <summary>Is seen while it runs, and breathes when little time is left.</summary>
    /// <param name="isQuiet">Without a plate, where many are seen at once.</param>
    /// <param name="isWait">Until something comes: there is nothing to hurry for.</param>
    public static Timer Countdown(this Component parent, bool isQuiet = false, bool isWait = false)
    {
        Timer timer = (isQuiet ? parent.Row() : parent.Chip()).Hidden().With<Timer>();
        timer.text = timer.Text("", isQuiet ? Look.Caption with { Size = 30f, OutlineWidth = 4f } : Look.Caption);
        timer.supportWholeHors = timer.isBrief = true;
        if (!isWait)
        {
            timer.finishThresholdInHours = SOON_HOURS;
            timer.With<HurryLook>().followed = timer;
        }
        return timer;
    }

    /// <summary>For one of many countdowns on the board: see <see cref="TimeTurns"/>.</summary>
    public static T TakesTurns<T>(this T time) where T : Component
    {
        PatientTime patient = time.With<PatientTime>();
        (patient.look, patient.group) = (time.WithOne<HurryLook>(), time.With<CanvasGroup>());
        return time;
    }
}
