using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>How long the offer stays: its badge knows, or it counts itself.</summary>
public partial class CommercialPopup
{
    /// <summary>Is seen while there is a time to be shown, whoever counts it.</summary>
    [SceneData] internal Timer? popupTimer;

    /// <summary>Somebody else's, that is shown here.</summary>
    public Timer? CurrentTimer { get; private set; }

    /// <summary>The time is up, and the popup closes for that.</summary>
    public bool HasRunOut { get; private set; }

    /// <param name="iapItem">Without one, nothing is counted.</param>
    protected void SetTimer(Dictionary<string, object?>? iapItem, Timer? timer)
    {
        HasRunOut = false;
        popupTimer?.StopTimer(hideTimer: !timer.Exists());
        if (CurrentTimer is { } old)
        {
            old.OnTick -= UpdateTime;
            old.OnTimerFinish.Remove(TimerFinish);
        }

        CurrentTimer = timer.Exists() ? timer : null;
        if (CurrentTimer is { } current)
        {
            current.OnTick += UpdateTime;
            current.OnTimerFinish.Add(TimerFinish);
            UpdateTime(current.GetTimerFormatted());
        }
        else if (iapItem != null && FindSecondsLeft(iapItem) is > 0 and int seconds)
            popupTimer?.StartTimer(seconds);
    }

    public override void Destroyed()
    {
        SetTimer(null, null);
        base.Destroyed();
    }

    /// <summary>Its own time if it has one, and never longer than the offer itself.</summary>
    private static int FindSecondsLeft(Dictionary<string, object?> iapItem)
    {
        int own = NumberOf(iapItem, "timer_seconds_remainig"), all = NumberOf(iapItem, "seconds_remaining");
        return own > 0 && (all <= 0 || own < all) ? own : all;
    }

    private void UpdateTime(string time)
    {
        if (timeText.Exists())
            timeText.Text = string.Format(CultureInfo.InvariantCulture, timeTextFormat, time);
    }

    private void TimerFinish()
    {
        HasRunOut = true;
        Close();
    }
}
