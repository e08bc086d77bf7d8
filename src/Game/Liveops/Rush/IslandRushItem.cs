namespace Kestrane.Ombrix;

/// <summary>An island on the way, with its prize. The event may bring its own pictures for it.</summary>
public sealed class IslandRushItem : Component, IShowsPictures
{
    private const string COMING_SOON = "Coming soon";

    [SceneData] internal Label step = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal Component tick = null!, soon = null!, padlock = null!;

    /// <summary>The bridge to the next island once this one is finished, and the gap before that; null where islands lie side by side.</summary>
    [SceneData] internal Component? bridge, gap;

    /// <summary>The place for the player's animal.</summary>
    [SceneData] internal Rect playerPlace = null!;

    /// <summary>False when there is only room for the island's number.</summary>
    [SceneData] internal bool hasName;

    public async Task Render(TierData tier, IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        step.Text = tier.IsComingSoon ? COMING_SOON : hasName ? tier.IslandName : $"Island {tier.StepNumber}";
        tick.SceneObject.SetActive(tier.IsCompleted);
        bridge?.SceneObject.SetActive(tier.IsCompleted);
        gap?.SceneObject.SetActive(!tier.IsCompleted);
        soon.SceneObject.SetActive(tier.IsComingSoon);
        padlock.SceneObject.SetActive(tier.IsLocked && !tier.IsComingSoon);
        await Task.WhenAll(prizePanel.Render(tier.Prizes), this.ShowPictures(dynamicImages));
    }

    public override void Disabled()
    {
        base.Disabled();
        prizePanel.ReleaseImages();
    }
}
