namespace Kestrane.Ombrix;

/// <summary>One island on the way, with its prize.</summary>
public sealed class IslandRushItem : Component
{
    [SceneData] internal Label step = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal Component tick = null!, soon = null!;

    /// <summary>Where the player's animal stands.</summary>
    [SceneData] internal Rect playerPlace = null!;

    public async Task Render(TierData tier)
    {
        step.Text = $"Island {tier.StepNumber}";
        tick.SceneObject.SetActive(tier.IsCompleted);
        soon.SceneObject.SetActive(tier.IsComingSoon);
        await prizePanel.Render(tier.Prizes);
    }

    public override void Disabled()
    {
        base.Disabled();
        prizePanel.ReleaseImages();
    }
}
