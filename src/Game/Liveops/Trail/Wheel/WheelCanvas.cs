namespace Kestrane.Ombrix;

/// <summary>The canvas of a scene with a wheel: the way to the grand prize on top, and a basket for the prizes.</summary>
/// <param name="infoPopupId">The popup that explains the event.</param>
public abstract class WheelCanvas(string infoPopupId) : EventCanvas
{
    [SceneData] internal WheelControls wheel = null!;

    [SceneData] internal MilestoneScroll progressBar = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>The player's place in the scene, from which prizes fly; null while there is none.</summary>
    protected abstract Transform? Source { get; }

    /// <param name="milestones">The milestones in the order of the trail. The last one is the grand prize.</param>
    public void RenderProgress(IReadOnlyList<TrailPrize> milestones, int location) => progressBar.Render(
        [.. milestones.Select((milestone, i) => new MilestoneViewModel(i, milestone.Preview, milestone.Location))], milestones[^1].Preview,
        Math.Max(0, location), countCurrentLevel: false);

    /// <summary>Lets prizes fly to their counters. Ends when they have arrived.</summary>
    public Task GrantPrizes(IReadOnlyDictionary<string, long> prizes) => prizeGranter.GrantPrize(prizes, Source);

    /// <summary>Ends when the player has closed the explanation.</summary>
    public async Task Explain(List<Dictionary<string, object?>>? images)
    {
        PopUp popup = await popUps.FindOrThrow<PopUp>(infoPopupId);
        await popUps.TryWithLoader(() => popup.Render(images, titleText: null, buttonText: null, timer: null));
        await popUps.OpenAndBlockUntilDeactivated(popup);
    }
}
