namespace Kestrane.Ombrix;

/// <summary>What can be pressed and read over the river. It shows what it is told.</summary>
public sealed class TrailCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "trailInfoPopup";

    [SceneData] internal TrailGamePlay gamePlay = null!;
    [SceneData] internal WheelControls wheel = null!;

    /// <summary>The way to the grand prize, with the milestones on it.</summary>
    [SceneData] internal PrizeBar progressBar = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>Where the player is, on the canvas: prizes fly from there.</summary>
    [SceneData] internal Rect piece = null!;

    /// <param name="milestones">In the order of the way. The last one is the grand prize.</param>
    public Task RenderProgress(IReadOnlyList<TrailPrize> milestones, int location) => progressBar.Render(
        milestones[^1].Location, location, milestones[^1].Rewards,
        milestonesData: [.. milestones.SkipLast(1).Select(milestone => new MilestoneBarData(milestone.Location, milestone.Rewards))]);

    /// <summary>What was won flies to its counters. Ends when it is there.</summary>
    public Task GrantPrizes(IReadOnlyDictionary<string, long> prizes)
    {
        piece.Position = piece.FromWindow(gamePlay.player.Transform.WindowPoint);
        return prizeGranter.GrantPrize(prizes, piece.Transform);
    }

    /// <summary>Ends when the player has closed it.</summary>
    public Task Explain() => popUps.OpenAndBlockUntilDeactivated(INFO_POPUP_ID);
}
