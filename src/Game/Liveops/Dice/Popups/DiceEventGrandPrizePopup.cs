/*
 * Adds an optional ribbon and confetti to the popup that shows won prizes.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows the grand prize, or all prizes of the completed board.</summary>
public sealed class DiceEventGrandPrizePopup : RewardClaimPopup
{
    [SceneData] internal Component ribbonImage = null!;
    [SceneData] internal Particles fxConfetty = null!;

    /// <summary>
    /// The particles play only if their object is active, which Render decides through
    /// showConfetty; the grand prize popup on the way back passes true.
    /// </summary>
    public override void Enabled()
    {
        base.Enabled();
        if (fxConfetty.SceneObject.IsActive)
            fxConfetty.Play();
    }

    public Task Render(IReadOnlyDictionary<string, object?> prizes, string headerText, bool showRibbon, bool showConfetty)
    {
        ribbonImage.SceneObject.SetActive(showRibbon);
        fxConfetty.SceneObject.SetActive(showConfetty);
        return Render(prizes, header: headerText);
    }
}
