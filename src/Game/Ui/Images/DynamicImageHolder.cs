using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Puts the pictures that the server chose into the places that a view keeps for them.</summary>
public sealed class DynamicImageHolder : Component
{
    [SceneData] internal List<DynamicImage> dynamicImages = [];

    private IReadOnlyList<Dictionary<string, object?>>? dynamicAssetsList;

    /// <summary>
    /// Each place takes the first entry whose "id" contains its own; a place without one keeps what the layout shows.
    /// The variants choose one of several pictures of an entry by its number.
    /// </summary>
    public async Task<Picture?[]> CreateAssets(
        IReadOnlyList<Dictionary<string, object?>>? assetsData, IReadOnlyDictionary<string, long>? variants = null)
    {
        if (assetsData == null)
            return [];

        dynamicAssetsList = assetsData;
        return await Task.WhenAll(
            from place in dynamicImages
            let data = FindAsset(place.Id, variants)
            where data != null
            select place.CreateAsset(data));
    }

    /// <summary>Clears the places that show one of the game's own pictures by name.</summary>
    public void UnloadAssets()
    {
        foreach (DynamicImage place in dynamicImages)
        {
            if (FindAsset(place.Id, variants: null)?.ContainsKey("image_address") == true)
                place.UnloadAsset();
        }
    }

    internal static Dictionary<string, object?>? FindById(IReadOnlyList<Dictionary<string, object?>>? assetsData, string id) =>
        assetsData?.FirstOrDefault(data => (data.GetValueOrDefault("id") as string)?.Contains(id, StringComparison.Ordinal) == true);

    private Dictionary<string, object?>? FindAsset(string id, IReadOnlyDictionary<string, long>? variants)
    {
        Dictionary<string, object?>? entry = FindById(dynamicAssetsList, id);
        if (entry?.GetValueOrDefault("variants") is not IEnumerable<object?> choices
            || variants?.TryGetValue(id, out long number) != true)
            return entry;

        string wanted = number.ToString(CultureInfo.InvariantCulture);
        return choices.OfType<Dictionary<string, object?>>().FirstOrDefault(choice =>
            Convert.ToString(choice.GetValueOrDefault("variant"), CultureInfo.InvariantCulture) == wanted) ?? entry;
    }
}
