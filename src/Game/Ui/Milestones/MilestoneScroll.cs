namespace Kestrane.Ombrix;

/// <summary>
/// A track of any number of milestones, which are reached one after the other, with the grand prize at its end. The last milestone lies
/// under the grand prize.
/// </summary>
public sealed class MilestoneScroll : Map<Milestone>
{
    /// <summary>Counts the reached milestones, or the current level.</summary>
    [SceneData] internal Counter levelText = null!;

    /// <summary>The filling along all milestones. Tracks without points have none.</summary>
    [SceneData] internal fillAnimation? bar;

    /// <summary>The share of the way between two milestones that their plates don't cover.</summary>
    [SceneData] internal float seenShare = 1f;

    /// <summary>The grand prize at the end of the track.</summary>
    [SceneData] internal PrizePanel? prize;

    [SceneData] internal TextHolder? amountGivenText;

    /// <summary>Fits the track to a number of milestones.</summary>
    [SceneData] internal Action<int>? fit;

    /// <summary>Seconds until a filled step counts as reached, and then until the track moves on.</summary>
    [SceneData] internal float removeMilestoneDelay = 0.6f, decreaseBarDelay = 0.3f;

    public readonly SceneEvent OnFillStarted = new();

    private List<MilestoneViewModel> milestones = [];

    /// <summary>The index of the next milestone, which equals the number of reached ones.</summary>
    private int currentMilestoneIndex;
    private int currentScore, desiredScore;
    private bool countCurrentLevel;
    private Task filling = Task.CompletedTask;

    private bool IsAtEnd => currentMilestoneIndex >= milestones.Count;
    private int ShownLevel => countCurrentLevel ? Math.Min(currentMilestoneIndex + 1, milestones.Count) : currentMilestoneIndex;

    /// <param name="countCurrentLevel">Also counts the level that the player is on, and not only the reached ones.</param>
    public void Render(
        IReadOnlyList<MilestoneViewModel> milestones, IReadOnlyDictionary<string, object?>? grandPrize, int score, bool countCurrentLevel)
    {
        this.milestones = [.. milestones.OrderBy(milestone => milestone.target_score)];
        this.countCurrentLevel = countCurrentLevel;
        currentScore = desiredScore = score;
        currentMilestoneIndex = score > 0 ? this.milestones.TakeWhile(milestone => milestone.target_score <= score).Count() : 0;

        levelText.SetValue(ShownLevel, milestones.Count);
        if (grandPrize != null)
            prize?.Render(grandPrize).Forget("Showing the grand prize");
        fit?.Invoke(milestones.Count);
        bar?.Set(FindFilling(), milestones.Count);
        FillItems(currentMilestoneIndex, milestones.Count);
    }

    /// <summary>Fills the track from milestone to milestone. Points that are added meanwhile come after the others.</summary>
    public Task FillUpToScore(int newScore)
    {
        desiredScore = Math.Max(desiredScore, newScore);
        if (filling.IsCompleted)
            filling = FillUp();
        return filling;
    }

    /// <summary>Fills the track up to the next milestone at most. Returns the remaining points.</summary>
    public async Task<int> FillUpToMilestone(int pointsToAdd)
    {
        if (IsAtEnd)
        {
            currentScore += pointsToAdd;
            return 0;
        }

        int missing = milestones[currentMilestoneIndex].target_score - currentScore;
        if (pointsToAdd >= missing)
        {
            await Reach(missing);
            return pointsToAdd - missing;
        }

        if (!await ShowCurrent())
            return 0;

        currentScore += pointsToAdd;
        bar?.FillTo(FindFilling());
        Announce(pointsToAdd);
        return 0;
    }

    /// <summary>Moves to the next milestone, on tracks without points.</summary>
    public Task LoadNextLevel() => IsAtEnd ? Task.CompletedTask : Reach(0);

    public void ShowCurrentMilestoneTooltip()
    {
        if (currentMilestoneIndex < milestones.Count - 1)
            FindItem(currentMilestoneIndex)?.ShowTooltip();
        else
            prize?.ShowTooltip();
    }

    protected override void CreateNewItem(Milestone item, int newItemIndex)
    {
        item.Render(newItemIndex, milestones[newItemIndex].prize, currentMilestoneIndex);
        ShowDistance(item, newItemIndex);
    }

    private async Task FillUp()
    {
        while (currentScore < desiredScore)
            await FillUpToMilestone(desiredScore - currentScore);
    }

    private async Task Reach(int points)
    {
        if (!await ShowCurrent())
            return;

        List<MilestoneViewModel> filled = milestones;
        currentScore = milestones[currentMilestoneIndex].target_score;
        bar?.FillTo(currentMilestoneIndex + 1);
        Announce(points);
        await Clock.Delay(removeMilestoneDelay, UntilDestroyed);

        // The track may show something else by now, such as another house.
        if (filled != milestones)
            return;

        Milestone? reached = FindItem(currentMilestoneIndex++);
        reached?.Completed();
        if (ShownLevel > levelText.Value)
            levelText.IncreaseValue(1, 1);
        if (IsAtEnd)
            return;

        reached?.MarkAsNext(false);
        FindItem(currentMilestoneIndex)?.MarkAsNext(true);
        await Clock.Delay(decreaseBarDelay, UntilDestroyed);
        await ScrollTo(currentMilestoneIndex);
    }

    /// <summary>
    /// Scrolls back to the current milestone, as the player may have scrolled away. False if the track shows something else by then.
    /// </summary>
    private async Task<bool> ShowCurrent()
    {
        List<MilestoneViewModel> shown = milestones;
        if (FindItem(currentMilestoneIndex) == null)
            await ScrollTo(currentMilestoneIndex);
        return shown == milestones;
    }

    private void Announce(int points)
    {
        amountGivenText?.Render(points);
        OnFillStarted.Raise();
        for (int i = 0; i < milestones.Count; i++)
        {
            if (FindItem(i) is { } milestone)
                ShowDistance(milestone, i);
        }
    }

    private void ShowDistance(Milestone milestone, int index) =>
        milestone.SetDistanceToMilestone(milestones[index].target_score - currentScore, isLast: index == milestones.Count - 1);

    /// <summary>The number of reached milestones, plus the visible share of the way to the next one.</summary>
    private double FindFilling()
    {
        if (IsAtEnd)
            return milestones.Count;

        int start = currentMilestoneIndex > 0 ? milestones[currentMilestoneIndex - 1].target_score : 0;
        int length = milestones[currentMilestoneIndex].target_score - start;
        return currentMilestoneIndex + (length > 0 ? seenShare * (currentScore - start) / length : 0);
    }
}
