using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The offer's remaining time, counted by its badge's timer or by the popup's own.</summary>
public partial class CommercialPopup
{
    /// <summary>Visible while there is a time to show, even if the badge's timer counts it.</summary>
    [SceneData] internal Timer? popupTimer;

    /// <summary>The timer of the offer's badge, if the popup shows that one.</summary>
    public Timer? CurrentTimer { get; private set; }

    /// <summary>The popup has closed because the time was up.</summary>
    public bool HasRunOut { get; private set; }

    /// <param name="iapItem">Null when no time is shown.</param>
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
        popupTimer?.SceneObject.Get<HurryLook>()?.followed = CurrentTimer ?? popupTimer;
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

    /// <summary>Seconds left on the personal timer, but never more than the offer itself has.</summary>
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
