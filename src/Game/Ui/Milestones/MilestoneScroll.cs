using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A track of milestones that is filled with points, one milestone after the other. After the last one, only the score increases.</summary>
public sealed class MilestoneScroll : Map<Milestone>
{
    [SceneData] internal Counter levelText = null!;
    [SceneData] internal Label? maxLevel;

    /// <summary>The grand prize at the end of the track.</summary>
    [SceneData] internal PrizePanel? prize;

    [SceneData] internal TextHolder? amountGivenText;

    /// <summary>Seconds until a filled step counts as reached, and then until the track moves on.</summary>
    [SceneData] internal float removeMilestoneDelay = 0.6f, decreaseBarDelay = 0.3f;

    public readonly SceneEvent OnFillStarted = new();

    private List<MilestoneViewModel> milestones = [];

    /// <summary>The index of the next milestone, which equals the number of reached ones.</summary>
    private int currentMilestoneIndex;
    private int currentScore;
    private bool countCurrentLevel;

    private bool IsAtEnd => currentMilestoneIndex >= milestones.Count;

    /// <param name="countCurrentLevel">Also shows the levels before the first milestone and after the last one.</param>
    public void Render(
        IReadOnlyList<MilestoneViewModel> milestones, Dictionary<string, object?>? grandPrize, int score, bool countCurrentLevel)
    {
        this.milestones = [.. milestones.OrderBy(milestone => milestone.target_score)];
        this.countCurrentLevel = countCurrentLevel;
        currentScore = score;
        currentMilestoneIndex = score > 0 ? this.milestones.TakeWhile(milestone => milestone.target_score <= score).Count() : 0;

        int last = milestones.Count + (countCurrentLevel ? 2 : 0);
        levelText.SetValue(currentMilestoneIndex + (countCurrentLevel ? 1 : 0), last);
        if (maxLevel.Exists())
            maxLevel.Text = last.ToString(CultureInfo.InvariantCulture);

        if (grandPrize != null)
            prize?.Render(grandPrize).Forget("Showing the grand prize");
        FillItems(currentMilestoneIndex, milestones.Count);
    }

    /// <summary>Fills the track from milestone to milestone.</summary>
    public async Task FillUpToScore(int newScore)
    {
        while (currentScore < newScore)
            await FillUpToMilestone(newScore - currentScore);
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

        double before = Level(currentMilestoneIndex);
        currentScore += pointsToAdd;
        (await FindCurrent())?.bar.Fill(Level(currentMilestoneIndex) - before);
        Announce(pointsToAdd);
        return 0;
    }

    /// <summary>Moves to the next milestone, on tracks without points.</summary>
    public Task LoadNextLevel() => Reach(0);

    public void ShowCurrentMilestoneTooltip() => FindItem(currentMilestoneIndex)?.ShowTooltip();

    protected override void CreateNewItem(Milestone item, int newItemIndex)
    {
        item.Render(newItemIndex, milestones[newItemIndex].prize, currentMilestoneIndex, countCurrentLevel);
        item.bar.Set(Level(newItemIndex), 1f);
        item.SetDistanceToMilestone(milestones[newItemIndex].target_score - currentScore);
    }

    private async Task Reach(int points)
    {
        Milestone? reached = await FindCurrent();
        if (!IsAtEnd)
            currentScore = milestones[currentMilestoneIndex].target_score;
        reached?.bar.Fill(1);
        Announce(points);
        await Clock.Delay(removeMilestoneDelay, UntilDestroyed);

        levelText.IncreaseValue(1, 1);
        if (IsAtEnd)
            return;

        currentMilestoneIndex++;
        reached?.Completed();
        if (IsAtEnd)
            return;

        await Clock.Delay(decreaseBarDelay, UntilDestroyed);
        await ScrollTo(currentMilestoneIndex);
    }

    /// <summary>Scrolls back to the current milestone, as the player may have scrolled away.</summary>
    private async Task<Milestone?> FindCurrent()
    {
        if (!IsAtEnd && FindItem(currentMilestoneIndex) == null)
            await ScrollTo(currentMilestoneIndex);
        return FindItem(currentMilestoneIndex);
    }

    private void Announce(int points)
    {
        amountGivenText?.Render(points);
        OnFillStarted.Raise();
        for (int i = 0; i < milestones.Count; i++)
            FindItem(i)?.SetDistanceToMilestone(milestones[i].target_score - currentScore);
    }

    /// <summary>The filled share of the way to a milestone.</summary>
    private double Level(int index)
    {
        if (index != currentMilestoneIndex)
            return index < currentMilestoneIndex ? 1 : 0;

        int start = index > 0 ? milestones[index - 1].target_score : 0;
        int length = milestones[index].target_score - start;
        return length > 0 ? (double)(currentScore - start) / length : 0;
    }
}
