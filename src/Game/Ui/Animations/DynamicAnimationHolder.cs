namespace Kestrane.Ombrix;

/// <summary>Has the parts of a view move as the server chose.</summary>
public sealed class DynamicAnimationHolder : Component, IShowsPictures
{
    private IReadOnlyList<Dictionary<string, object?>>? dynamicAssetsList;

    internal List<DynamicAnimator> dynamicAnimations => SceneObject.FindPlaces<DynamicAnimator>();

    /// <summary>Each part takes the first entry whose "id" contains its own; one without an entry moves as the layout says.</summary>
    public async Task<Animator?[]> CreateAssets(IReadOnlyList<Dictionary<string, object?>>? assetsData)
    {
        if (assetsData == null)
            return [];

        dynamicAssetsList = assetsData;
        return await Task.WhenAll(
            from part in dynamicAnimations
            let data = DynamicImageHolder.FindById(assetsData, part.Id)
            where data?.ContainsKey("address") == true
            select part.CreateAsset(data));
    }

    public void UnloadAssets()
    {
        foreach (DynamicAnimator part in dynamicAnimations)
        {
            if (DynamicImageHolder.FindById(dynamicAssetsList, part.Id) != null)
                part.UnloadAsset();
        }
    }
}
