using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// Counts down whole seconds and shows them. It goes on while it is hidden: events end whether their badge is seen or not.
/// </summary>
public sealed class Timer : Component
{
    private const float SECONDS_PER_HOUR = 3600f;
    private const int HOURS_PER_DAY = 24;

    [SceneData] internal Label? text;

    /// <summary>Wraps the time for listeners and the text.</summary>
    [SceneData] internal string template = "{0}";

    /// <summary>Wraps the result once more, for the text only.</summary>
    [SceneData] internal string localTemplate = "{0}";
    [SceneData] internal string format = @"mm\:ss";

    /// <summary>Below a day: shows whole hours too. Without it, they are left out.</summary>
    [SceneData] internal bool supportWholeHors;
    [SceneData] internal bool ceilMinutesForDayFormat, displayLastDay;

    /// <summary>From a day on: "23d 3h" is enough.</summary>
    [SceneData] internal bool isBrief;

    /// <summary>Hours that are left when <see cref="OnFinishSoon"/> is raised; 0 for never.</summary>
    [SceneData] internal int finishThresholdInHours;

    public readonly SceneEvent OnTimerFinish = new(), OnLastDay = new(), OnFinishSoon = new();

    /// <summary>Whatever the length of a frame, the next second has begun then.</summary>
    private const float A_MOMENT = 0.001f;

    private float secondsLeft, durationInSeconds, checkpointTime;
    private double startTime;
    private bool hasPendingCheckpoint;
    private CancellationTokenSource? ticking;

    public event Action<string>? OnTick;
    public event Action? OnCheckpointReached;

    /// <summary>Called when all that belongs to the end is over, so that it may start the timer again.</summary>
    public Action? OnAfterTimerFinish { get; set; }
    public bool active { get; private set; }
    public bool IsFinishingSoon { get; private set; }

    private float Now => (float)Math.Truncate(Clock.RealTime);

    public void StartTimer(int seconds)
    {
        ticking?.Cancel();
        ticking = CancellationTokenSource.CreateLinkedTokenSource(UntilDestroyed);
        secondsLeft = durationInSeconds = seconds;
        startTime = Clock.RealTime;
        active = true;
        this.Show();
        Run(ticking.Token).Forget("Counting down");
    }

    /// <summary>Until a moment in the device's local time.</summary>
    public void StartTimer(DateTime endDate) =>
        StartTimer((int)(endDate - Clock.Provider.GetLocalNow().DateTime).TotalSeconds);

    public void StopTimer(bool hideTimer)
    {
        ticking?.Cancel();
        active = false;
        SceneObject.SetActive(!hideTimer);
    }

    /// <summary>Raises <see cref="OnCheckpointReached"/> once after so many seconds; below zero takes that back.</summary>
    public void SetCheckpoint(int seconds)
    {
        hasPendingCheckpoint = seconds >= 0;
        checkpointTime = Now + seconds;
    }

    public float GetTimer() => secondsLeft;

    public string GetTimerFormatted()
    {
        TimeSpan left = TimeSpan.FromSeconds(secondsLeft);
        string core;
        if (left.TotalHours >= HOURS_PER_DAY)
        {
            if (ceilMinutesForDayFormat)
                left = TimeSpan.FromMinutes(Math.Ceiling(left.TotalMinutes));
            core = !isBrief ? $"{left.Days}D:{left.Hours}H:{left.Minutes}M"
                : left.Hours > 0 ? $"{left.Days}d {left.Hours}h" : $"{left.Days}d";
        }
        else if (supportWholeHors)
            core = $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
        else
            core = left.ToString(format, CultureInfo.InvariantCulture);

        return string.Format(CultureInfo.InvariantCulture, template, core);
    }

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
        // The first tick belongs to the next frame: whoever starts the timer may still be wiring it.
        await Clock.NextFrame(untilStopped);
        while (!untilStopped.IsCancellationRequested)
        {
            UpdateTimer(untilStopped);

            // Counted from the start: what each tick is late would add up, until a second is left out.
            double passed = Clock.RealTime - startTime;
            await Clock.Delay((float)(Math.Floor(passed) + 1d - passed) + A_MOMENT, untilStopped);
        }
    }

    private void CountDown() => secondsLeft = durationInSeconds - (float)Math.Floor(Clock.RealTime - startTime);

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

            // A listener may have started the next round already; that one must not be stopped with this one.
            if (!untilStopped.IsCancellationRequested)
                StopTimer(hideTimer: true);
            OnAfterTimerFinish.Raise();
        }

        if (displayLastDay && IsLastDay())
            OnLastDay.Raise();
        CheckFinishSoonThreshold();
    }
}
