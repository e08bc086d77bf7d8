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

    /// <summary>What is seen unless the server chooses, and what it has chosen.</summary>
    private Picture? own, chosen;

    /// <summary>As it came, without the corners.</summary>
    private Picture? source;
    private int latestRequest;

    public Picture? Sprite => spriteChanger.Sprite;

    /// <summary>
    /// Shows what the data name: "imageSprite", "image_address" or "image_url". The latest call wins. What can't be had leaves the
    /// place as the layout has it.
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

    /// <summary>Back to what the layout shows.</summary>
    public void UnloadAsset()
    {
        latestRequest++;
        ShowOwn();
    }

    private void Show(Picture picture)
    {
        if (picture == source && chosen != null && Sprite == chosen)
            return;

        // The view itself may have changed it since.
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

    /// <summary>Files that were downloaded say nothing of a border. One that replaces a panel is drawn like it, in whatever size.</summary>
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
