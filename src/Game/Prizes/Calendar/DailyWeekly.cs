namespace Kestrane.Ombrix;

/// <summary>The presents of a week. Its tabs are days.</summary>
public sealed class DailyWeekly : MenuTabs
{
    /// <summary>Seconds between the arrival of a present and its check mark.</summary>
    [SceneData] internal float beforeLock;

    private PrizeGranter prize = null!;

    public void Render(DailyGiftData data, PrizeGranter prize)
    {
        this.prize = prize;
        foreach ((MenuTab day, IReadOnlyDictionary<string, object?> prizes) in tabs.Zip(data.prizes))
            ((DailyGift)day).Render(prizes, data.myDay);
    }

    /// <summary>Opens the next present and lets it fly to its counters. Answers its day; null if none was left.</summary>
    public async Task<DailyGift?> GivePrize()
    {
        if (tabs.Find(tab => tab.IsLocked) is not DailyGift day)
            return null;

        await day.ShowUnlocking();
        await prize.GrantPrize(day.Prizes, day.Transform);
        await Clock.Delay(beforeLock, UntilDestroyed);
        day.Lock(isLocked: false);
        return day;
    }
}
