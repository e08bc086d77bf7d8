namespace Kestrane.Ombrix;

/// <summary>The presents for days in a row, as many as there are. Its tabs are days.</summary>
public sealed class DailyWeekly : MenuTabs
{
    /// <summary>Seconds between the arrival of a present and its check mark.</summary>
    [SceneData] internal float beforeLock;

    /// <summary>Builds a card for each of these days, in place of the former ones.</summary>
    [SceneData] internal Func<IReadOnlyList<int>, IEnumerable<DailyGift>> makeDays = null!;

    private PrizeGranter prize = null!;
    private int today;

    public void Render(DailyGiftData data, PrizeGranter prize)
    {
        (this.prize, today) = (prize, data.myDay);
        if (!tabs.Select(tab => ((DailyGift)tab).dayid).SequenceEqual(data.days))
        {
            foreach (MenuTab day in tabs.ToArray())
                RemoveTab(day);
            foreach (DailyGift day in makeDays(data.days))
                AddTab(day);
        }

        foreach ((MenuTab day, IReadOnlyDictionary<string, object?> prizes) in tabs.Zip(data.prizes))
            ((DailyGift)day).Render(prizes, data.myDay);
    }

    /// <summary>Opens today's present and lets it fly to its counters. Returns its view; null if today brings none.</summary>
    public async Task<DailyGift?> GivePrize()
    {
        if (tabs.Find(tab => ((DailyGift)tab).dayid == today) is not DailyGift day)
            return null;

        await day.ShowUnlocking();
        await prize.GrantPrize(day.Prizes, day.Transform);
        await Clock.Delay(beforeLock, UntilDestroyed);
        day.Lock(isLocked: false);
        return day;
    }
}
