namespace Kestrane.Tolvik;

/// <summary>How long, how often, and until when it can be had.</summary>
public partial class ShopItem
{
    private const int TWENTY_FOUR_HRS_IN_SEC = 86400;

    public event Action<ShopItem>? OnEndTime, OnCooldownEnded;

    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public DateTime DailyTimeEnds { get; }
    public int SecondsRemaining { get; private set; }

    /// <summary>After so many uses it has to rest for so many seconds.</summary>
    public int UsagesBeforeCooldown => Limits.usages_before_cooldown;
    public int Cooldown => Limits.cooldown;
    public int SecondsRemainingCooldown { get; private set; }
    public bool InCooldown { get; private set; }

    /// <summary>Some offers run for so many seconds from the moment in which the player first sees them.</summary>
    public bool TimeLimited => Record.time_limited;
    public int TimerSeconds => Record.timer_seconds;
    public int TimerSecondsRemainig { get; private set; }

    /// <summary>Until the end of its own time, if that comes before that of the offer.</summary>
    public int SecondsToBeHad => TimerSecondsRemainig > 0 ? Math.Min(TimerSecondsRemainig, SecondsRemaining) : SecondsRemaining;

    /// <summary>It can be shown now.</summary>
    public bool IsActive { get; private set; }
    public bool IsExpired => Now >= EndTime;

    /// <summary>Has been had as often as it can be.</summary>
    public bool IsUsedUp => Availability != 0 && Usages >= Availability;

    /// <summary>Was shown as often as it may be.</summary>
    public bool IsSeenEnough => IsViewLimited && Views >= ViewsLimit;

    /// <summary>Under which its own time is remembered.</summary>
    public virtual string GetTimerID() => ID;

    public void UpdateActiveState() => IsActive = !IsUsedUp && SecondsRemaining >= 1 && !IsSeenEnough;

    public virtual void UpdateTimer(DateTime time)
    {
        SecondsRemaining = (int)Math.Clamp(((IsDaily ? DailyTimeEnds : EndTime) - time).TotalSeconds, int.MinValue, int.MaxValue);
        UpdateActiveState();
        if (TimeLimited)
            CheckPersonalTimer();
    }

    public void UpdateViews()
    {
        Views++;
        if (Views >= ViewsLimit)
            IsActive = false;
    }

    public void IncreaseUseCase()
    {
        Usages++;
        if (UsagesBeforeCooldown == 0 || Usages % UsagesBeforeCooldown != 0)
            return;

        (InCooldown, SecondsRemainingCooldown) = (true, Cooldown);
        WaitForCooldown();
    }

    public void ResetItemUseCase() => Usages = 0;

    public void ResetTimer() => TimerSecondsRemainig = TimerSeconds;

    /// <summary>Its own time begins now.</summary>
    public void ActivatateTimer()
    {
        ResetTimer();
        TimerPacks.Set(host.Preferences, GetTimerID(), Dates.WriteServerDate(Now));

        // What was asleep until now can be had at once.
        UpdateActiveState();
    }

    private void CheckPersonalTimer()
    {
        ResetTimer();
        if (!TimerPacks.Read(host.Preferences).TryGetValue(GetTimerID(), out string? begun))
        {
            IsActive = false;
            return;
        }

        double passed = (Now - ReadTime(begun)).TotalSeconds;
        if (passed < TimerSeconds)
        {
            TimerSecondsRemainig = TimerSeconds - (int)passed;
            return;
        }

        TimerPacks.Set(host.Preferences, GetTimerID(), begun: null);
        IsActive = false;
    }

    private void WaitForEnd() => Wait(SecondsRemaining, () => OnEndTime?.Invoke(this));

    private void WaitForCooldown() => Wait(SecondsRemainingCooldown, () =>
    {
        InCooldown = false;
        OnCooldownEnded?.Invoke(this);
    });

    private void Wait(int seconds, Action then)
    {
        if (seconds > 0)
            WaitAsync(Math.Min(seconds, TWENTY_FOUR_HRS_IN_SEC), then).Forget($"Waiting for a change of {ID}");
    }

    private async Task WaitAsync(int seconds, Action then)
    {
        await host.Clock.Delay(seconds, untilClosed);
        then();
    }
}
