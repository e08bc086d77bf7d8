namespace Kestrane.Tolvik;

/// <summary>When and how often the item can be bought.</summary>
public partial class ShopItem
{
    private const int TWENTY_FOUR_HRS_IN_SEC = 86400, A_YEAR_IN_SEC = 365 * TWENTY_FOUR_HRS_IN_SEC;

    public event Action<ShopItem>? OnEndTime, OnCooldownEnded;

    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public DateTime DailyTimeEnds { get; }
    public int SecondsRemaining { get; private set; }

    /// <summary>After this many purchases the item rests for <see cref="Cooldown"/> seconds.</summary>
    public int UsagesBeforeCooldown => Limits.usages_before_cooldown;
    public int Cooldown => Limits.cooldown;
    public int SecondsRemainingCooldown { get; private set; }
    public bool InCooldown { get; private set; }

    /// <summary>The offer runs for <see cref="TimerSeconds"/> from the moment the player first sees it.</summary>
    public bool TimeLimited => Record.time_limited;
    public int TimerSeconds => Record.timer_seconds;
    public int TimerSecondsRemainig { get; private set; }

    /// <summary>Seconds until the personal timer or the offer itself ends, whichever comes first.</summary>
    public int SecondsToBeHad => TimerSecondsRemainig > 0 ? Math.Min(TimerSecondsRemainig, SecondsRemaining) : SecondsRemaining;

    public bool IsActive { get; private set; }
    public bool IsExpired => Now >= EndTime;

    public bool IsUsedUp => Availability != 0 && Usages >= Availability;

    public bool IsSeenEnough => IsViewLimited && Views >= ViewsLimit;

    /// <summary>The key under which the start of the personal timer is stored.</summary>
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

    /// <summary>Starts the personal timer.</summary>
    public void ActivatateTimer()
    {
        ResetTimer();
        TimerPacks.Set(host.Preferences, GetTimerID(), Dates.WriteServerDate(Now));

        // An item whose timer hadn't started was inactive until now.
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
