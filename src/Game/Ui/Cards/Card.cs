using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A picture with a caption, for an avatar, a character or a prize. The picture is dimmed while the card is locked.</summary>
public class Card : Interactable, IShowsPictures
{
    [SceneData] internal Image? image;
    [SceneData] internal TextHolder? txt;
    [SceneData] internal Color lockColor = Color.Gray, unlockColor = Color.White;

    private Task<Picture?>? latestRunningTask;

    /// <summary>Reads "sprite" or else "dynamicImages", "text" and "isLocked". Missing keys leave that part unchanged.</summary>
    public Task Render(IReadOnlyDictionary<string, object?> dictionary)
    {
        bool hasSprite = dictionary.TryGetValue("sprite", out object? sprite);
        return Render(
            dictionary.GetValueOrDefault("isLocked") as bool?,
            sprite as Picture,
            hasSprite ? null : PicturePlaces.ImagesOf(dictionary),
            Convert.ToString(dictionary.GetValueOrDefault("text"), CultureInfo.InvariantCulture));
    }

    public async Task Render(
        bool? lockState, Picture? sprite, IReadOnlyList<Dictionary<string, object?>>? dynamicImages, string? text)
    {
        if (sprite != null && image.Exists())
            image.Picture = sprite;
        else
            await this.ShowPictures(dynamicImages);

        if (!string.IsNullOrEmpty(text))
            txt?.Render(text);
        if (lockState is bool isLocked)
            Lock(isLocked);
    }

    /// <summary>Shows a default picture until the given one is loaded. Only the latest call counts.</summary>
    public async Task Render(Task<Picture?> spriteLoadingTask, Picture? defaultSprite, string text)
    {
        SetImage(defaultSprite);
        latestRunningTask = spriteLoadingTask;
        if (text.Length > 0)
            txt?.Render(text);

        try
        {
            Picture? loaded = await spriteLoadingTask;
            if (latestRunningTask == spriteLoadingTask && loaded != null)
                SetImage(loaded);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Host.Report("error in loading avatar", error);
        }
    }

    public void SetImage(Picture? sprite)
    {
        if (image.Exists())
            image.Picture = sprite;
    }

    public override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        if (image.Exists())
            image.Color = isLocked ? lockColor : unlockColor;
    }

    public void ReleaseImages() => this.ReleasePictures();
}
