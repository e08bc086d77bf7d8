namespace Kestrane.Ombrix;

/// <summary>Over a scene that is played with a wheel: the way to the grand prize above, and a basket for what is won.</summary>
/// <param name="infoPopupId">Says what the event is about.</param>
public abstract class WheelCanvas(string infoPopupId) : EventCanvas
{
    [SceneData] internal WheelControls wheel = null!;

    /// <summary>The way to the grand prize, with the milestones on it.</summary>
    [SceneData] internal PrizeBar progressBar = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>Where the player builds or stands: prizes fly from there. Nothing while there is no such place.</summary>
    protected abstract Transform? Source { get; }

    /// <param name="milestones">In the order of the way. The last one is the grand prize.</param>
    public Task RenderProgress(IReadOnlyList<TrailPrize> milestones, int location, bool showCompletedMilestones = false) => progressBar.Render(
        milestones[^1].Location, location, milestones[^1].Preview, showCompletedMilestones: showCompletedMilestones,
        milestonesData: [.. milestones.SkipLast(1).Select(milestone => new MilestoneBarData(milestone.Location, milestone.Preview))]);

    /// <summary>What was won flies to its counters. Ends when it is there.</summary>
    public Task GrantPrizes(IReadOnlyDictionary<string, long> prizes) => prizeGranter.GrantPrize(prizes, Source);

    /// <summary>Ends when the player has closed it.</summary>
    /// <param name="images">The event's.</param>
    public async Task Explain(List<Dictionary<string, object?>>? images)
    {
        PopUp popup = await popUps.FindOrThrow<PopUp>(infoPopupId);
        await popUps.WithLoader(() => popup.Render(images, titleText: null, buttonText: null, timer: null), graceTime: 0f);
        await popUps.OpenAndBlockUntilDeactivated(popup);
    }
}
