namespace Kestrane.Ombrix;

/// <summary>What all levels bring, and how far the player has come on the way there.</summary>
public sealed class UnlockScrollPopup : PopUp
{
    /// <summary>In the order of the levels.</summary>
    [SceneData] internal List<UnlockScrollItem> unlockItems = [];
    [SceneData] internal PrizeBar progressBar = null!;
    [SceneData] internal UIScroller uiScroller = null!;
    [SceneData] internal float fillBarAfterRenderDelay = 0.5f;

    /// <param name="barGoal">All buildings of all islands on the way.</param>
    /// <param name="barScore">Those that stand, with the present island's <paramref name="completedItems"/>.</param>
    public async Task Render(
        IReadOnlyList<UnlockItemViewModel> unlockViewModels, int barGoal, int barScore, int completedItems, int islandItemCount, int level)
    {
        List<Task> drawing = [];
        List<MilestoneBarData> milestones = [];
        for (int i = 0; i < unlockItems.Count; i++)
        {
            unlockItems[i].SceneObject.SetActive(i < unlockViewModels.Count);
            if (i >= unlockViewModels.Count)
                continue;

            milestones.Add(new MilestoneBarData(i * islandItemCount));
            (IReadOnlyList<Dictionary<string, object?>> images, int number, string text) = unlockViewModels[i];
            drawing.Add(unlockItems[i].Render(images, number, text));
        }

        uiScroller.SetPosition(level);
        drawing.Add(progressBar.Render(
            barGoal, barScore - completedItems, milestonesData: milestones, showCompletedMilestones: true));
        await Task.WhenAll(drawing);

        uiScroller.SetPositionWithAnimation(level - 1, UIScrollerState.BadgeEnter).Forget("Going to the present level");
        if (completedItems > 0)
            FillBarAfterDelay(completedItems).Forget("Counting the buildings that stand");
    }

    public async Task FillBarAfterDelay(int completedItems)
    {
        await Clock.Delay(fillBarAfterRenderDelay, UntilDestroyed);
        await progressBar.IncreaseValue(completedItems, 1, closeCompletedMilestones: false);
    }
}
