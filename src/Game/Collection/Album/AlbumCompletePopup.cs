namespace Kestrane.Ombrix;

/// <summary>Shows the prize for the full album, and a badge if the player has completed the chase too.</summary>
public sealed class AlbumCompletePopup : RewardClaimPopup
{
    [SceneData] internal Component midChaseBadgeHolder = null!;
    [SceneData] internal DynamicImageHolder midChaseDynamicImageHolder = null!;

    /// <summary>Completes when all pictures are loaded.</summary>
    /// <param name="midChaseDynamicImages">Null unless the player has completed the chase.</param>
    public async Task Render(
        IReadOnlyDictionary<string, object?> prizes, Picture? sprite, bool activeExtraImage,
        IReadOnlyList<Dictionary<string, object?>>? dynamicImages, IReadOnlyList<Dictionary<string, object?>>? midChaseDynamicImages,
        string? headerText, string? bodyText)
    {
        midChaseBadgeHolder.SceneObject.SetActive(midChaseDynamicImages != null);
        if (midChaseDynamicImages != null)
            await midChaseDynamicImageHolder.CreateAssets(midChaseDynamicImages);
        await Render(prizes, sprite, activeExtraImage, dynamicImages, headerText, bodyText);
    }
}
