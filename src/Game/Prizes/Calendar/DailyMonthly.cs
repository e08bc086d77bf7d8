namespace Kestrane.Ombrix;

/// <summary>The way through a month, with a gift now and then. Its tabs are the gifts.</summary>
public sealed class DailyMonthly : MenuTabs
{
    [SceneData] internal fillAnimation fillAnimation = null!;

    private bool isGifted;

    /// <param name="isMonthlyGift">Today brings a gift.</param>
    public void Render(DailyGiftData data, bool isMonthlyGift)
    {
        isGifted = isMonthlyGift;
        fillAnimation.Set(data.myDay - 1);
        foreach ((MenuTab gift, IReadOnlyDictionary<string, object?> prizes) in tabs.Zip(data.prizes))
            ((DailyGift)gift).Render(prizes, data.myDay);
    }

    /// <summary>Goes on by a day.</summary>
    public async Task GivePrize()
    {
        var arrived = new TaskCompletionSource();
        fillAnimation.OnReachDestination += arrived.SetResult;
        fillAnimation.Fill(1);
        await arrived.Task.WaitAsync(UntilDestroyed);
        fillAnimation.OnReachDestination -= arrived.SetResult;

        if (isGifted && tabs.Find(tab => tab.IsLocked) is { } gift)
            await gift.ShowUnlocking();
    }
}
