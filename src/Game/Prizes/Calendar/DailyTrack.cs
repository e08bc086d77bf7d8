namespace Kestrane.Ombrix;

/// <summary>One of the calendar's tracks. Its tabs are the days that bring something.</summary>
public abstract class DailyTrack : MenuTabs
{
    /// <summary>Builds a view for each of these days. The former views are gone by then.</summary>
    [SceneData] internal Func<IReadOnlyList<int>, IEnumerable<DailyGift>> makeGifts = null!;

    protected void RenderGifts(DailyGiftData data)
    {
        if (!tabs.Select(tab => ((DailyGift)tab).dayid).SequenceEqual(data.days))
        {
            foreach (MenuTab gift in tabs.ToArray())
                RemoveTab(gift);
            foreach (DailyGift gift in makeGifts(data.days))
                AddTab(gift);
        }

        foreach ((MenuTab gift, IReadOnlyDictionary<string, object?> prizes) in tabs.Zip(data.prizes))
            ((DailyGift)gift).Render(prizes, data.myDay);
    }
}
