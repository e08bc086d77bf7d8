namespace Kestrane.Ombrix;

/// <summary>All sets are full. Whoever has filled those of the chase too has a badge to show for it.</summary>
public sealed class AlbumCompletePopup : RewardClaimPopup
{
    [SceneData] internal Component midChaseBadgeHolder = null!;
    [SceneData] internal DynamicImageHolder midChaseDynamicImageHolder = null!;

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="midChaseDynamicImages">Only with the chase completed.</param>
    public async Task Render(
        IReadOnlyDictionary<string, object?> prizes, Picture? sprite, bool activeExtraImage, IReadOnlyList<Dictionary<string, object?>>? dynamicImages,
        IReadOnlyList<Dictionary<string, object?>>? midChaseDynamicImages, string? headerText, string? bodyText)
    {
        midChaseBadgeHolder.SceneObject.SetActive(midChaseDynamicImages != null);
        if (midChaseDynamicImages != null)
            await midChaseDynamicImageHolder.CreateAssets(midChaseDynamicImages);
        await Render(prizes, sprite, activeExtraImage, dynamicImages, headerText, bodyText);
    }
}
