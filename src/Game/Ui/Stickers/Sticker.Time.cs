using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A sticker's countdown, which is its own or an event's, and the check whether a limited offer is still available.</summary>
public partial class Sticker
{
    [SceneData] internal Timer? internalTimer;

    /// <summary>Shows the time of an external countdown.</summary>
    [SceneData] internal Label? timerText;
    [SceneData] internal bool hideWhenTimerEnded = true;

    private Timer? externalTimer, activeTimer;
    private bool isLimitedOffer;

    /// <summary>Return how many times an offer can still be bought, and in how many seconds that may change.</summary>
    public Func<string, int>? GetLimitedOfferRemainingPurchase { get; set; }
    public Func<string, int>? GetLimitedOfferSecondsUntilAvailabilityUpdate { get; set; }

    public Timer? timer => internalTimer;

    public virtual void TimerFinish()
    {
        OnEnded.Raise(this);
        if (hideWhenTimerEnded)
            DoClose();
    }

    public override void Destroyed()
    {
        LetGo();
        base.Destroyed();
    }

    private void StartTimer(Dictionary<string, object?> data, Timer? timer)
    {
        if (timer.Exists())
        {
            ResetTimers(hideTimer: false);
            Follow(timer);
        }
        else if (internalTimer.Exists())
        {
            // The previous event's timer would end the countdown too early.
            LetGo();
            Show(internalTimer);
            internalTimer.StartTimer(Convert.ToInt32(data["seconds_remaining"], CultureInfo.InvariantCulture));
            internalTimer.OnTimerFinish.Remove(TimerFinish);
            internalTimer.OnTimerFinish.Add(TimerFinish);
        }

        if (isLimitedOffer && activeTimer.Exists())
        {
            activeTimer.OnCheckpointReached -= CheckLimitedOfferAvailability;
            activeTimer.OnCheckpointReached += CheckLimitedOfferAvailability;
            CheckLimitedOfferAvailability();
        }
    }

    private void ResetTimers(bool hideTimer)
    {
        if (internalTimer.Exists())
        {
            internalTimer.StopTimer(hideTimer);
            internalTimer.OnTimerFinish.Remove(TimerFinish);
        }
        LetGo();
    }

    private void Follow(Timer timer)
    {
        externalTimer = timer;
        Show(timer);
        timer.OnTick += UpdateTime;
        timer.OnLastDay.Add(SetLastDay);
        timer.OnFinishSoon.Add(SetFinishSoon);
        timer.OnTimerFinish.Add(TimerFinish);
        if (timer.IsFinishingSoon)
            SetFinishSoon();
    }

    private void Show(Timer timer)
    {
        activeTimer = timer;
        internalTimer?.SceneObject.Get<HurryLook>()?.followed = timer;
    }

    private void LetGo()
    {
        if (externalTimer == null)
            return;

        externalTimer.OnTick -= UpdateTime;
        externalTimer.OnLastDay.Remove(SetLastDay);
        externalTimer.OnFinishSoon.Remove(SetFinishSoon);
        externalTimer.OnTimerFinish.Remove(TimerFinish);
        externalTimer.OnCheckpointReached -= CheckLimitedOfferAvailability;
        externalTimer = null;
    }

    private void UpdateTime(string time)
    {
        if (timerText.Exists())
            timerText.Text = time;
    }

    // The layout attaches the effects of the last day and hours to the internal timer, even if another one runs.
    private void SetLastDay() => internalTimer?.OnLastDay.Raise();

    private void SetFinishSoon() => internalTimer?.OnFinishSoon.Raise();

    private void CheckLimitedOfferAvailability()
    {
        int seconds = GetLimitedOfferSecondsUntilAvailabilityUpdate?.Invoke(stickerId) ?? 0;
        bool canBeBought = GetLimitedOfferRemainingPurchase?.Invoke(stickerId) > 0;
        if (canBeBought && seconds >= 1)
        {
            activeTimer?.SetCheckpoint(seconds);
            return;
        }

        activeTimer?.OnCheckpointReached -= CheckLimitedOfferAvailability;
        if (!canBeBought)
            TimerFinish();
    }
}
