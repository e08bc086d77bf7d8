namespace Kestrane.Ombrix;

/// <summary>The milestones around the current one, with their prizes.</summary>
public sealed class DiceMissionsPopup : PopUp
{
    [SceneData] internal PrizePanel grandRewardPrizePanel = null!;
    [SceneData] internal Label title = null!;

    /// <summary>Replaces the grand prize on the golden board, which has none.</summary>
    [SceneData] internal Image crown = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal List<DiceMissionItem> missionViews = [];

    /// <param name="score">The score in the current mission.</param>
    public Task Render(IReadOnlyList<DiceMissionItemData> missions, int score, IReadOnlyDictionary<string, object?> grandPrize, int secondsLeft)
    {
        countdown.StartTimer(secondsLeft);
        title.Text = grandPrize.Count > 0 ? "The way to the cake" : "Golden evening";
        crown.SceneObject.SetActive(grandPrize.Count == 0);
        this.ShowGround(isGolden: grandPrize.Count == 0);
        int start = FindStart(
            missionViews.Count, missions.Count, missions.TakeWhile(mission => mission.MilestoneState != DiceMilestoneState.Active).Count());
        List<Task> drawing = [grandRewardPrizePanel.Render(grandPrize)];
        for (int i = 0; i < missionViews.Count; i++)
        {
            bool isThere = start + i < missions.Count;
            missionViews[i].SceneObject.SetActive(isThere);
            if (isThere)
                drawing.Add(missionViews[i].Render(missions[start + i], score));
        }

        return Task.WhenAll(drawing);
    }

    /// <summary>
    /// Returns the first visible mission: the one before the current one, except near the end. Without a current one, the first of all.
    /// </summary>
    internal static int FindStart(int rows, int missions, int active) =>
        active >= missions ? 0 : Math.Max(0, Math.Min(active - rows / 2 + 1, missions - rows));
}
