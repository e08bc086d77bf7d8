namespace Kestrane.Ombrix;

/// <summary>Shows the prizes of milestones, or of a whole visit.</summary>
public sealed class DiceEventPrizePopup : RewardClaimPopup
{
    [SceneData] internal Component logoImage = null!, hintText = null!;

    /// <param name="showHintText">Shows a hint that the prizes are kept until the way back.</param>
    public Task Render(IReadOnlyDictionary<string, object?> prizes, string headerText, bool showLogo, bool showHintText)
    {
        logoImage.SceneObject.SetActive(showLogo);
        hintText.SceneObject.SetActive(showHintText);
        return Render(prizes, header: headerText);
    }
}
