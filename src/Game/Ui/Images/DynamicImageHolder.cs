using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// Puts the pictures that the server chose into the places that a view keeps for them. Each view has one by itself; a part of a view
/// that has a record of its own is given one by its layout.
/// </summary>
public sealed class DynamicImageHolder : Component, IShowsPictures
{
    /// <summary>A host that doesn't answer keeps no popup closed.</summary>
    private const float PATIENCE_SECONDS = 3f;

    private IReadOnlyList<Dictionary<string, object?>>? dynamicAssetsList;

    /// <summary>Those that the view has now: its rows may come and go.</summary>
    internal List<DynamicImage> dynamicImages => SceneObject.FindPlaces<DynamicImage>();

    /// <summary>
    /// Each place takes the first entry whose "id" contains its own; a place without one shows what the layout does.
    /// The variants choose one of several pictures of an entry by its number.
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
        return all.IsCompleted || await Task.WhenAny(all, Clock.Delay(PATIENCE_SECONDS, UntilDestroyed)) == all ? await all : [];
    }

    /// <summary>The places that show one of the game's own pictures by name look as in the layout again.</summary>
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
