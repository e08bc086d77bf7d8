namespace Kestrane.Ombrix;

/// <summary>The way through a month, with a gift now and then.</summary>
public sealed class DailyMonthly : DailyTrack
{
    [SceneData] internal fillAnimation fillAnimation = null!;

    private bool isGifted;

    /// <param name="isMonthlyGift">Today brings a gift.</param>
    public void Render(DailyGiftData data, bool isMonthlyGift)
    {
        isGifted = isMonthlyGift;
        RenderGifts(data);
        SceneObject.SetActive(data.days.Count > 0);
        fillAnimation.Set(data.myDay - 1, data.days.LastOrDefault());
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
