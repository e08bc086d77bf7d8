using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>An image whose picture the server may choose; it is found by its id.</summary>
public sealed class DynamicImage : Component
{
    [SceneData] internal string Id = "";
    [SceneData] internal Image image = null!;

    private int latestRequest;

    /// <summary>Shows what the data names: "image_address", "imageSprite" or "image_url". The latest call wins.</summary>
    public async Task<Picture?> CreateAsset(IReadOnlyDictionary<string, object?> assetData)
    {
        int request = ++latestRequest;
        Picture? picture = assetData.GetValueOrDefault("imageSprite") as Picture ?? await Pictures.Of(Host).LoadSprite(assetData);
        if (request == latestRequest && image.Exists())
            image.Picture = picture;
        return picture;
    }

    public void UnloadAsset()
    {
        latestRequest++;
        image.Picture = null;
    }
}
