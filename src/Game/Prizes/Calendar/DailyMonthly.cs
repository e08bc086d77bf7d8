namespace Kestrane.Ombrix;

/// <summary>The way through a month, with a gift now and then. Its tabs are the gifts.</summary>
public sealed class DailyMonthly : MenuTabs
{
    [SceneData] internal fillAnimation fillAnimation = null!;

    /// <summary>Puts a gift on each of these days.</summary>
    [SceneData] internal Func<IReadOnlyList<int>, IEnumerable<DailyGift>> makeGifts = null!;

    private bool isGifted;

    /// <param name="isMonthlyGift">Today brings a gift.</param>
    public void Render(DailyGiftData data, bool isMonthlyGift)
    {
        isGifted = isMonthlyGift;
        if (!tabs.Select(tab => ((DailyGift)tab).dayid).SequenceEqual(data.days))
        {
            foreach (MenuTab gift in tabs.ToArray())
                RemoveTab(gift);
            foreach (DailyGift gift in makeGifts(data.days))
                AddTab(gift);
        }

        SceneObject.SetActive(data.days.Count > 0);
        fillAnimation.Set(data.myDay - 1, data.days.LastOrDefault());
        foreach ((MenuTab gift, IReadOnlyDictionary<string, object?> prizes) in tabs.Zip(data.prizes))
            ((DailyGift)gift).Render(prizes, data.myDay);
    }

    /// <summary>Fills the bar up to the next day.</summary>
    public async Task GivePrize()
    {
        if (tabs.Count == 0)
            return;

        var arrived = new TaskCompletionSource();
        fillAnimation.OnReachDestination += arrived.SetResult;
        fillAnimation.Fill(1);
        await arrived.Task.WaitAsync(UntilDestroyed);
        fillAnimation.OnReachDestination -= arrived.SetResult;

        if (isGifted && tabs.Find(tab => tab.IsLocked) is { } gift)
            await gift.ShowUnlocking();
    }
}
