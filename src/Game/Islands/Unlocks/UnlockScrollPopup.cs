namespace Kestrane.Ombrix;

/// <summary>The list of all unlocks, with the player's progress.</summary>
public sealed class UnlockScrollPopup : PopUp
{
    /// <summary>The rows in the order of the levels, of which there are as many as a list has needed.</summary>
    [SceneData] internal List<UnlockScrollItem> unlockItems = [];
    [SceneData] internal Func<UnlockScrollItem> makeItem = null!;
    [SceneData] internal PrizeBar progressBar = null!;
    [SceneData] internal ScrollView scroller = null!;
    [SceneData] internal float fillBarAfterRenderDelay = 0.5f, scrollTime = 0.6f;

    /// <summary>The number of buildings that the bar hasn't counted yet.</summary>
    private int uncounted;
    private int next;

    /// <param name="barGoal">The number of buildings on all islands of the list.</param>
    /// <param name="barScore">The number of buildings that stand, including <paramref name="completedItems"/> on the current island.</param>
    /// <param name="islandItemCount">The number of buildings between two stops on the bar.</param>
    public async Task Render(
        IReadOnlyList<UnlockItemViewModel> unlockViewModels, int barGoal, int barScore, int completedItems, int islandItemCount, int level)
    {
        while (unlockItems.Count < unlockViewModels.Count)
            unlockItems.Add(makeItem());
        next = Math.Clamp(unlockViewModels.Count(unlock => unlock.LevelNumber <= level), 0, Math.Max(0, unlockViewModels.Count - 1));
        unlockItems.ShowFirst(unlockViewModels.Count);

        List<Task> drawing = [.. unlockItems.Zip(unlockViewModels, (item, unlock) => item.Render(unlock, level))];
        MilestoneBarData[] stops = [.. unlockViewModels.Select((_, i) => new MilestoneBarData(i * islandItemCount))];
        drawing.Add(progressBar.Render(barGoal, barScore - completedItems, milestonesData: stops, showCompletedMilestones: true));
        await Task.WhenAll(drawing);
        uncounted = completedItems;
        if (SceneObject.IsActiveInScene)
            ShowProgress().Forget("Scrolling to the next level's unlock");
    }

    public override void Enabled()
    {
        base.Enabled();
        ShowProgress().Forget("Scrolling to the next level's unlock");
    }

    /// <summary>Shows the top of the list first, and then scrolls to the player's level.</summary>
    private async Task ShowProgress()
    {
        if (unlockItems.Count == 0)
            return;

        (int hammers, uncounted) = (uncounted, 0);
        _ = scroller.ScrollTo(unlockItems[0]);
        await Clock.Delay(fillBarAfterRenderDelay, UntilDestroyed);
        _ = scroller.ScrollTo(unlockItems[next], scrollTime, Curve.Smooth);
        if (hammers > 0)
            await progressBar.IncreaseValue(hammers, 1, closeCompletedMilestones: false);
    }
}
