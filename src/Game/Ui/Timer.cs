using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Counts down whole seconds and shows them. It also runs while it is hidden, as events end whether their badge is visible or not.</summary>
public sealed class Timer : Component
{
    private const float SECONDS_PER_HOUR = 3600f;
    private const int HOURS_PER_DAY = 24;

    [SceneData] internal Label? text;

    /// <summary>Formats the time for listeners and the text.</summary>
    [SceneData] internal string template = "{0}";

    /// <summary>Formats the result again, for the text only.</summary>
    [SceneData] internal string localTemplate = "{0}";
    [SceneData] internal string format = @"mm\:ss";

    /// <summary>Shows whole hours for all times below a day. Otherwise, <see cref="format"/> is used.</summary>
    [SceneData] internal bool supportWholeHors;
    [SceneData] internal bool ceilMinutesForDayFormat;

    /// <summary>Lets the last day look different from others, and raises <see cref="OnLastDay"/> in each of its seconds.</summary>
    [SceneData] internal bool displayLastDay;

    /// <summary>Shows times from a day on as "23d 3h", and whole hours only where there are any.</summary>
    [SceneData] internal bool isBrief;

    /// <summary>Hours that are left when <see cref="OnFinishSoon"/> is raised; 0 for never.</summary>
    [SceneData] internal int finishThresholdInHours;

    public readonly SceneEvent OnTimerFinish = new(), OnLastDay = new(), OnFinishSoon = new();

    /// <summary>Added to each wait, so that the next second has certainly begun.</summary>
    private const float A_MOMENT = 0.001f;

    private float secondsLeft, durationInSeconds, checkpointTime;
    private double startTime;
    private bool hasPendingCheckpoint;
    private CancellationTokenSource? ticking;

    public event Action<string>? OnTick;
    public event Action? OnCheckpointReached;

    /// <summary>Called after all handlers of the timer's end, so that it may start the timer again.</summary>
    public Action? OnAfterTimerFinish { get; set; }
    public bool active { get; private set; }

    /// <summary>The seconds of all that the timer counts the rest of, for views that show a share. 0 if they don't matter.</summary>
    public int WholeSeconds { get; set; }
    public bool IsFinishingSoon { get; private set; }

    /// <summary>The colour of the time wherever it is shown. Without one, each place has its own.</summary>
    public Color? Color { get; set; }

    private float Now => (float)Math.Truncate(Clock.RealTime);

    public void StartTimer(int seconds)
    {
        ticking?.Cancel();
        ticking = CancellationTokenSource.CreateLinkedTokenSource(UntilDestroyed);
        durationInSeconds = seconds;
        startTime = Clock.RealTime;
        CountDown();
        active = true;
        this.Show();
        Run(ticking.Token).Forget("Counting down");
    }

    /// <summary>Counts down with another timer: both show the same second all the time.</summary>
    public void StartTimer(Timer other)
    {
        Color = other.Color;
        StartTimer((int)other.durationInSeconds);
        startTime = other.startTime;
        CountDown();
    }

    /// <summary>Counts down to a moment in local time.</summary>
    public void StartTimer(DateTime endDate) =>
        StartTimer((int)(endDate - Clock.Provider.GetLocalNow().DateTime).TotalSeconds);

    public void StopTimer(bool hideTimer)
    {
        ticking?.Cancel();
        active = false;
        SceneObject.SetActive(!hideTimer);
    }

    /// <summary>Counts seconds in which the device was asleep. The game's clock has stood still meanwhile.</summary>
    public void Skip(int seconds)
    {
        startTime -= seconds;
        checkpointTime -= seconds;
    }

    /// <summary>Raises <see cref="OnCheckpointReached"/> once after the given seconds. A negative number cancels it.</summary>
    public void SetCheckpoint(int seconds)
    {
        hasPendingCheckpoint = seconds >= 0;
        checkpointTime = Now + seconds;
    }

    public float GetTimer() => secondsLeft;

    public string GetTimerFormatted() => Format(isBrief);

    /// <summary>The same with the minutes that a brief timer leaves out, for places that have room for them.</summary>
    public string GetTimerInFull() => Format(hasBriefDays: false);

    public bool IsRemainingTimeLessThan(int hours)
    {
        CountDown();
        return secondsLeft / SECONDS_PER_HOUR <= hours;
    }

    public bool IsLastDay() => IsRemainingTimeLessThan(HOURS_PER_DAY);

    public void CheckFinishSoonThreshold()
    {
        if (IsFinishingSoon || finishThresholdInHours <= 0 || !IsRemainingTimeLessThan(finishThresholdInHours))
            return;

        IsFinishingSoon = true;
        OnFinishSoon.Raise();
    }

    private async Task Run(CancellationToken untilStopped)
    {
        // The first tick waits for the next frame, as the caller may still be attaching handlers.
        await Clock.NextFrame(untilStopped);
        while (!untilStopped.IsCancellationRequested)
        {
            UpdateTimer(untilStopped);

            // Each wait is measured from the start: otherwise the delays would add up, and a second would be skipped.
            double passed = Clock.RealTime - startTime;
            await Clock.Delay((float)(Math.Floor(passed) + 1d - passed) + A_MOMENT, untilStopped);
        }
    }

    /// <summary>The time may have run out long ago, while the device was asleep.</summary>
    private void CountDown() => secondsLeft = MathF.Max(durationInSeconds - (float)Math.Floor(Clock.RealTime - startTime), 0f);

    private string Format(bool hasBriefDays)
    {
        TimeSpan left = TimeSpan.FromSeconds(secondsLeft);
        string core;
        if (left.TotalHours >= HOURS_PER_DAY)
        {
            if (ceilMinutesForDayFormat)
                left = TimeSpan.FromMinutes(Math.Ceiling(left.TotalMinutes));
            core = !hasBriefDays ? $"{left.Days}D:{left.Hours}H:{left.Minutes}M"
                : left.Hours > 0 ? $"{left.Days}d {left.Hours}h" : $"{left.Days}d";
        }
        else if (supportWholeHors || (isBrief && left.TotalHours >= 1d))
            core = $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
        else
            core = left.ToString(format, CultureInfo.InvariantCulture);

        return string.Format(CultureInfo.InvariantCulture, template, core);
    }

    private void UpdateTimer(CancellationToken untilStopped)
    {
        CountDown();
        string formatted = GetTimerFormatted();
        if (text.Exists())
            text.Text = string.Format(CultureInfo.InvariantCulture, localTemplate, formatted);
        OnTick.Raise(formatted);

        if (hasPendingCheckpoint && Now >= checkpointTime)
        {
            hasPendingCheckpoint = false;
            OnCheckpointReached.Raise();
        }

        if (secondsLeft <= 0f)
        {
            OnTimerFinish.Raise();

            // A listener may have started the timer again, which must not be stopped here.
            if (!untilStopped.IsCancellationRequested)
                StopTimer(hideTimer: true);
            OnAfterTimerFinish.Raise();
        }

        if (displayLastDay && IsLastDay())
            OnLastDay.Raise();
        CheckFinishSoonThreshold();
    }
}
