namespace Kestrane.Ombrix;

/// <summary>Plays the animations that the server has chosen for the parts of a view.</summary>
public sealed class DynamicAnimationHolder : Component, IShowsPictures
{
    private IReadOnlyList<Dictionary<string, object?>>? dynamicAssetsList;

    internal List<DynamicAnimator> dynamicAnimations => SceneObject.FindPlaces<DynamicAnimator>();

    /// <summary>Each part takes the first entry whose "id" contains its own id; parts without an entry keep the layout's animation.</summary>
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
