using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>
/// Replaces the loading screen's picture with the one that an earlier start has downloaded. In a wide window, the colours of its edges continue at
/// both sides.
/// </summary>
public sealed class SplashImageChanger : Component
{
    [SceneData] internal Image left = null!, right = null!;

    /// <summary>What moves in the usual picture, and would be out of place in another one.</summary>
    [SceneData] internal Rect scenery = null!;

    public override void Created()
    {
        base.Created();
        if (SceneObject.Get<Image>()?.Picture is { } usual)
            Continue(usual);

        try
        {
            string file = SplashImageManager.GetPath(Host);
            if (File.Exists(file) && Picture.Decode(File.ReadAllBytes(file)) is { } picture)
                SwitchImage(picture);
        }
        catch (Exception error)
        {
            Host.Report("Error loading splash image", error);
        }
    }

    public void SwitchImage(Picture picture)
    {
        if (SceneObject.Get<Image>() is not { } image)
            return;

        // The new picture keeps the place's size, whatever its own shape.
        Vector2 place = image.Rect.Size;
        float scale = MathF.Max(place.X / picture.Width, place.Y / picture.Height);
        image.Picture = picture;
        image.Sized(picture.Width * scale, picture.Height * scale);
        Continue(picture);
        scenery.Hide();
    }

    private void Continue(Picture picture)
    {
        left.Picture = picture.Cut(0, 0, 1, picture.Height);
        right.Picture = picture.Cut(picture.Width - 1, 0, 1, picture.Height);
    }
}
