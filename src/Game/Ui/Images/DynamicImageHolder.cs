using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// Shows the server's pictures in the places that a view has for them. Every view has one holder; parts of a view with a record of their
/// own get another from their layout.
/// </summary>
public sealed class DynamicImageHolder : Component, IShowsPictures
{
    private IReadOnlyList<Dictionary<string, object?>>? dynamicAssetsList;

    /// <summary>Searched each time, because rows of the view can be added and removed.</summary>
    internal List<DynamicImage> dynamicImages => SceneObject.FindPlaces<DynamicImage>();

    /// <summary>
    /// Each place shows the first entry whose "id" contains its own id; places without an entry keep the layout's picture. If an entry has
    /// several variants, the given number selects one.
    /// </summary>
    public async Task<Picture?[]> CreateAssets(
        IReadOnlyList<Dictionary<string, object?>>? assetsData, IReadOnlyDictionary<string, long>? variants = null)
    {
        if (assetsData == null)
            return [];

        dynamicAssetsList = assetsData;
        List<Task<Picture?>> loading = [];
        foreach (DynamicImage place in dynamicImages)
        {
            if (FindAsset(place, variants) is { } data)
                loading.Add(place.CreateAsset(data));
            else
                place.UnloadAsset();
        }

        Task<Picture?[]> all = Task.WhenAll(loading);
        return all.IsCompleted || await Task.WhenAny(all, Clock.Delay(Pictures.PATIENCE_SECONDS, UntilDestroyed)) == all ? await all : [];
    }

    /// <summary>Restores the layout's picture in places that show one of the game's own pictures by name.</summary>
    public void UnloadAssets()
    {
        foreach (DynamicImage place in dynamicImages)
        {
            if (FindAsset(place, variants: null)?.ContainsKey("image_address") == true)
                place.UnloadAsset();
        }
    }

    internal static Dictionary<string, object?>? FindById(IReadOnlyList<Dictionary<string, object?>>? assetsData, string id) =>
        assetsData?.FirstOrDefault(data => (data.GetValueOrDefault("id") as string)?.Contains(id, StringComparison.Ordinal) == true);

    private Dictionary<string, object?>? FindAsset(DynamicImage place, IReadOnlyDictionary<string, long>? variants)
    {
        Dictionary<string, object?>? entry = FindById(dynamicAssetsList, place.Id)
            ?? (place.orFirst ? dynamicAssetsList?.FirstOrDefault() : null);
        if (entry?.GetValueOrDefault("variants") is not IEnumerable<object?> choices
            || variants?.TryGetValue(place.Id, out long number) != true)
            return entry;

        string wanted = number.ToString(CultureInfo.InvariantCulture);
        return choices.OfType<Dictionary<string, object?>>().FirstOrDefault(choice =>
            Convert.ToString(choice.GetValueOrDefault("variant"), CultureInfo.InvariantCulture) == wanted) ?? entry;
    }
}
