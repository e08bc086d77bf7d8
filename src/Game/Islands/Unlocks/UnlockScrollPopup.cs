namespace Kestrane.Ombrix;

/// <summary>What all levels bring, and how far the player is on the way through them.</summary>
public sealed class UnlockScrollPopup : PopUp
{
    /// <summary>In the order of the levels.</summary>
    [SceneData] internal List<UnlockScrollItem> unlockItems = [];
    [SceneData] internal PrizeBar progressBar = null!;
    [SceneData] internal ScrollView scroller = null!;
    [SceneData] internal float fillBarAfterRenderDelay = 0.5f, scrollTime = 0.6f;

    /// <summary>Buildings that are still to be counted.</summary>
    private int uncounted;
    private int next;

    /// <param name="barGoal">Buildings of all islands on the way.</param>
    /// <param name="barScore">Those that stand, <paramref name="completedItems"/> on the present island among them.</param>
    /// <param name="islandItemCount">From one stop on the bar to the next.</param>
    public async Task Render(
        IReadOnlyList<UnlockItemViewModel> unlockViewModels, int barGoal, int barScore, int completedItems, int islandItemCount, int level)
    {
        next = Math.Clamp(unlockViewModels.Count(unlock => unlock.LevelNumber <= level), 0, unlockItems.Count - 1);
        unlockItems.ShowFirst(unlockViewModels.Count);

        List<Task> drawing = [.. unlockItems.Zip(unlockViewModels, (item, unlock) => item.Render(unlock, level))];
        MilestoneBarData[] stops = [.. unlockViewModels.Take(unlockItems.Count).Select((_, i) => new MilestoneBarData(i * islandItemCount))];
        drawing.Add(progressBar.Render(barGoal, barScore - completedItems, milestonesData: stops, showCompletedMilestones: true));
        await Task.WhenAll(drawing);
        uncounted = completedItems;
        if (SceneObject.IsActiveInScene)
            ShowProgress().Forget("Going to the next level");
    }

    public override void Enabled()
    {
        base.Enabled();
        ShowProgress().Forget("Going to the next level");
    }

    /// <summary>The list begins at its top, and goes on to where the player is.</summary>
    private async Task ShowProgress()
    {
        (int hammers, uncounted) = (uncounted, 0);
        _ = scroller.ScrollTo(unlockItems[0]);
        await Clock.Delay(fillBarAfterRenderDelay, UntilDestroyed);
        _ = scroller.ScrollTo(unlockItems[next], scrollTime, Curve.Smooth);
        if (hammers > 0)
            await progressBar.IncreaseValue(hammers, 1, closeCompletedMilestones: false);
    }
}
