namespace Kestrane.Ombrix;

/// <summary>Small dark plates for a word, a number or a time.</summary>
internal static class Chips
{
    public static Rect Chip(this Component parent) => parent.Row(padding: new(16f, 4f, 16f, 8f)).Background("timeChip");

    /// <summary>The number of last hours in which a countdown attracts attention.</summary>
    public const int SOON_HOURS = 3;

    /// <summary>A countdown that is visible while it runs. It becomes warm on the last day, and pulses when little time is left.</summary>
    /// <param name="isQuiet">Leaves out the plate, and the minutes of long times, for places with many countdowns.</param>
    /// <param name="isWait">The countdown runs until something begins, so there is no need to hurry.</param>
    public static Timer Countdown(this Component parent, bool isQuiet = false, bool isWait = false)
    {
        Timer timer = (isQuiet ? parent.Row() : parent.Chip()).Hidden().With<Timer>();
        timer.text = timer.Text("", isQuiet ? Look.Caption with { Size = 30f, OutlineWidth = 4f } : Look.Caption);
        (timer.supportWholeHors, timer.isBrief) = (true, isQuiet);
        if (!isWait)
        {
            (timer.displayLastDay, timer.finishThresholdInHours) = (true, SOON_HOURS);
            HurryLook look = timer.With<HurryLook>();
            (look.followed, look.digits) = (timer, timer.text);
        }
        return timer;
    }

    /// <summary>Lets several countdowns on the board be shown in turn; see <see cref="TimeTurns"/>.</summary>
    public static T TakesTurns<T>(this T time) where T : Component
    {
        PatientTime patient = time.With<PatientTime>();
        (patient.look, patient.group) = (time.WithOne<HurryLook>(), time.With<CanvasGroup>());
        return time;
    }
}
