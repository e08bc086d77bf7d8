/*
 * Fills one milestone row and raises one of three signals, by which the layout paints it.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A milestone and its prize. The current one has a bar.</summary>
public sealed class DiceMissionItem : Component
{
    [SceneData] internal DiceMilestoneView milestoneView = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal fillAnimation bar = null!;
    [SceneData] internal Label score = null!;

    public readonly SceneEvent OnIdle = new(), OnActive = new(), OnCompleted = new();

    public Task Render(DiceMissionItemData data, int points)
    {
        bool isActive = data.MilestoneState == DiceMilestoneState.Active;
        // Missions count from 0 and the player's numbers from 1.
        milestoneView.UpdateState((data.MissionIndex + 1).ToString(CultureInfo.InvariantCulture), data.MilestoneState);
        (isActive ? OnActive : data.MilestoneState == DiceMilestoneState.Completed ? OnCompleted : OnIdle).Raise();
        // With a goal of 50 and 30 points, the active row shows 30/50, a completed one a full bar,
        // and a later one an empty bar; the last two print just 50.
        int shown = isActive ? points : data.MilestoneState == DiceMilestoneState.Completed ? data.Goal : 0;
        bar.Set(shown, data.Goal);
        score.Text = isActive ? $"{shown}/{data.Goal}" : data.Goal.ToString(CultureInfo.InvariantCulture);
        return prizePanel.Render(data.Prizes);
    }
}
