namespace Kestrane.Ombrix;

/// <summary>Light on pictures: what is precious gleams, and what isn't won yet is only a shadow.</summary>
internal static class Shine
{
    private const float GLEAM_SECONDS = 0.75f;
    private const float GLEAM_TILT = -24f;
    private const float EDGE_HEIGHT = 90f;

    private static readonly Color shadow = new(0, 0, 0, 84), edgeLight = new(255, 255, 255, 220);

    /// <summary>A band of light crosses it now and then.</summary>
    public static Image Gleams(this Image picture)
    {
        RandomAnimationIntervals shining = picture.With<RandomAnimationIntervals>();
        (shining.minInterval, shining.maxInterval) = (3f, 9f);
        shining.play = () => picture.Gleam();
        return picture;
    }

    /// <summary>A band of light crosses it once.</summary>
    public static Tween Gleam(this Image picture, float seconds = GLEAM_SECONDS)
    {
        Vector2 size = picture.Rect.Size;
        Rect glass = picture.Glass();
        Image band = glass.Image("gleam").Sized(size.X * 0.5f, size.Y * 1.7f);
        band.IgnoresPresses = true;
        band.Transform.LocalAngles = new Vector3(0f, 0f, GLEAM_TILT);

        // A tilted band is still seen when its middle has left the picture.
        float reach = size.X * 0.76f + size.Y * 0.24f;
        return glass.Animate(seconds, t =>
        {
            band.Rect.AnchoredPosition = new Vector2(float.Lerp(-reach, reach, t), 0f);
            if (t >= 1f)
                glass.SceneObject.Destroy();
        });
    }

    /// <summary>Shows only its shadow.</summary>
    public static Image Unknown(this Image picture)
    {
        picture.Color = shadow;
        return picture;
    }

    /// <summary>Fills its shadow with colour from below.</summary>
    public static Tween Reveal(this Image picture, float seconds)
    {
        Rect glass = picture.Glass();
        Image colour = glass.Add<Image>("Colour").Fill();
        (colour.Picture, colour.KeepsAspect, colour.FillShape) = (picture.Picture, picture.KeepsAspect, FillShape.BottomToTop);
        Image edge = glass.Image("glow").Sized(picture.Rect.Size.X * 1.6f, EDGE_HEIGHT).At(Spot.Bottom);
        edge.Color = edgeLight;
        colour.IgnoresPresses = edge.IgnoresPresses = true;

        float height = picture.Rect.Size.Y;
        return glass.Animate(seconds, t =>
        {
            colour.FillAmount = t;
            edge.Rect.AnchoredPosition = new Vector2(0f, height * t - EDGE_HEIGHT / 2f);
            if (t < 1f)
                return;

            picture.Color = Color.White;
            picture.Beat();
            glass.SceneObject.Destroy();
        });
    }

    /// <summary>What lies on it is seen only where the picture is.</summary>
    private static Rect Glass(this Image picture)
    {
        Rect glass = picture.Area().Fill();
        glass.With<Mask>().Shape = picture.Picture;
        return glass;
    }
}
