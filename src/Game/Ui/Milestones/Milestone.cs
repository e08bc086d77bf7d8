using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A marker on a progress track, with its prize and the part of the track that leads to it.</summary>
public sealed class Milestone : MenuTab
{
    [SceneData] internal Label level = null!;
    [SceneData] internal fillAnimation bar = null!;

    /// <summary>Shows the number of missing points.</summary>
    [SceneData] internal TextHolder? distanceToMilestone;
    [SceneData] internal PrizePanel? prizePanel;

    public readonly SceneEvent OnRender = new(), OnComplete = new(), OnShowTooltip = new();

    /// <summary>Raised when the milestone has no prize.</summary>
    public readonly SceneEvent OnClose = new();

    private bool hasPrize;

    /// <summary>Milestones below the current level are shown as completed. If the current level is counted, the numbers begin at 2.</summary>
    public void Render(int level, Dictionary<string, object?>? prize, int currentLevel, bool countCurrentLevel)
    {
        id = level.ToString(CultureInfo.InvariantCulture);
        this.level.Text = (level + (countCurrentLevel ? 2 : 1)).ToString(CultureInfo.InvariantCulture);

        hasPrize = prize is { Count: > 0 };
        if (!hasPrize)
        {
            OnClose.Raise();
            return;
        }

        if (level < currentLevel)
            Completed();
        else
            OnRender.Raise();
        prizePanel?.Render(prize!).Forget("Showing a milestone's prize");
    }

    public void Completed()
    {
        if (hasPrize)
            OnComplete.Raise();
    }

    public void SetDistanceToMilestone(int distance) => distanceToMilestone?.Render(Math.Max(0, distance));

    public void ShowTooltip() => OnShowTooltip.Raise();
}
