using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A picture that the server may choose; see <see cref="PicturePlaces.PictureId"/>.</summary>
public sealed class DynamicImage : Component
{
    [SceneData] internal string Id = "";
    [SceneData] internal bool orFirst;
    [SceneData] internal Insets border;
    [SceneData] internal float pixelsPerUnit;
    [SceneData] internal ISpriteChanger spriteChanger = null!;

    /// <summary>The layout's picture, and the one that the server has chosen.</summary>
    private Picture? own, chosen;

    /// <summary>The downloaded picture, before it got a border.</summary>
    private Picture? source;
    private int latestRequest;

    public Picture? Sprite => spriteChanger.Sprite;

    /// <summary>
    /// Shows the picture that "imageSprite", "image_address" or "image_url" names. Only the latest call counts. If loading fails, the
    /// layout's picture stays.
    /// </summary>
    public async Task<Picture?> CreateAsset(IReadOnlyDictionary<string, object?> assetData)
    {
        int request = ++latestRequest;
        Picture? picture = assetData.GetValueOrDefault("imageSprite") as Picture ?? await Pictures.Of(Host).LoadSprite(assetData);
        if (request != latestRequest || !this.Exists())
            return picture;

        if (picture == null)
            ShowOwn();
        else
            Show(picture);
        return picture;
    }

    /// <summary>Restores the layout's picture.</summary>
    public void UnloadAsset()
    {
        latestRequest++;
        ShowOwn();
    }

    private void Show(Picture picture)
    {
        if (picture == source && chosen != null && Sprite == chosen)
            return;

        // The view may have changed the picture itself.
        if (chosen == null || Sprite != chosen)
            own = Sprite;

        (source, chosen) = (picture, KeepCorners(picture));
        spriteChanger.ChangeSprite(chosen);
    }

    private void ShowOwn()
    {
        if (chosen != null && Sprite == chosen)
            spriteChanger.ChangeSprite(own);
        chosen = null;
    }

    /// <summary>Gives a downloaded picture the border of the picture that it replaces, so that it can be stretched in the same way.</summary>
    private Picture KeepCorners(Picture picture)
    {
        if (picture.Border != default)
            return picture;

        if (border != default)
            return picture.WithBorder(border, pixelsPerUnit > 0f ? pixelsPerUnit : 1f);

        if (own is not { Border: var corners } || corners == default)
            return picture;

        float scale = MathF.Min((float)picture.Width / own.Width, (float)picture.Height / own.Height);
        return picture.WithBorder(
            new(corners.Left * scale, corners.Top * scale, corners.Right * scale, corners.Bottom * scale), scale);
    }
}
