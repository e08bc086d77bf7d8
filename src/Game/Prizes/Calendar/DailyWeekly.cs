namespace Kestrane.Ombrix;

/// <summary>The presents for days in a row, as many as there are.</summary>
public sealed class DailyWeekly : DailyTrack
{
    /// <summary>Seconds between the arrival of a present and its check mark.</summary>
    [SceneData] internal float beforeLock;

    private PrizeGranter prize = null!;
    private int today;

    public void Render(DailyGiftData data, PrizeGranter prize)
    {
        (this.prize, today) = (prize, data.myDay);
        RenderGifts(data);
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
