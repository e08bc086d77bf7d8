namespace Kestrane.Ombrix;

/// <summary>Light effects on pictures: precious ones gleam, and those that the player hasn't won yet are shown as shadows.</summary>
internal static class Shine
{
    private const float GLEAM_SECONDS = 0.75f;
    private const float GLEAM_TILT = -24f;
    private const float EDGE_HEIGHT = 90f;

    /// <summary>The share of a stretched picture's border that its round corners take up.</summary>
    private const float RIM = 0.36f;

    private static readonly Color shadow = new(0, 0, 0, 84), edgeLight = new(255, 255, 255, 220);

    /// <summary>Moves a band of light across the picture now and then.</summary>
    public static Image Gleams(this Image picture)
    {
        RandomAnimationIntervals shining = picture.With<RandomAnimationIntervals>();
        (shining.minInterval, shining.maxInterval) = (3f, 9f);
        shining.play = () => picture.Gleam();
        return picture;
    }

    /// <summary>Moves a band of light across the picture once.</summary>
    public static Tween Gleam(this Image picture, float seconds = GLEAM_SECONDS)
    {
        Rect glass = picture.Glass();
        Vector2 size = glass.Size;
        Image band = glass.Image("gleam").Sized(size.X * 0.5f, size.Y * 1.7f);
        band.IgnoresPresses = true;
        band.Transform.LocalAngles = new Vector3(0f, 0f, GLEAM_TILT);

        // The band is tilted, so it is still visible when its middle has left the picture.
        float reach = size.X * 0.76f + size.Y * 0.24f;
        return glass.Animate(seconds, t =>
        {
            band.Rect.AnchoredPosition = new Vector2(float.Lerp(-reach, reach, t), 0f);
            if (t >= 1f)
                glass.SceneObject.Destroy();
        });
    }

    /// <summary>Shows the picture as a shadow.</summary>
    public static Image Unknown(this Image picture)
    {
        picture.Color = shadow;
        return picture;
    }

    /// <summary>Fills the shadow with colour from below.</summary>
    public static Tween Reveal(this Image picture, float seconds)
    {
        Image colour = picture.Add<Image>("Colour").Fill();
        (colour.Picture, colour.KeepsAspect, colour.FillShape) = (picture.Picture, picture.KeepsAspect, FillShape.BottomToTop);
        Rect glass = picture.Glass();
        Image edge = glass.Image("glow").Sized(glass.Size.X * 1.6f, EDGE_HEIGHT).At(Spot.Bottom);
        edge.Color = edgeLight;
        colour.IgnoresPresses = edge.IgnoresPresses = true;

        float height = glass.Size.Y;
        return glass.Animate(seconds, t =>
        {
            colour.FillAmount = t;
            edge.Rect.AnchoredPosition = new Vector2(0f, height * t - EDGE_HEIGHT / 2f);
            if (t < 1f)
                return;

            picture.Color = Color.White;
            picture.Beat();
            colour.SceneObject.Destroy();
            glass.SceneObject.Destroy();
        });
    }

    /// <summary>A layer that is visible only where the picture is.</summary>
    private static Rect Glass(this Image picture)
    {
        Rect glass = picture.Area().Fill();
        Mask mask = glass.With<Mask>();
        if (picture.Picture is not { } shape)
            return glass;

        if (shape.Border != default)
        {
            Insets border = shape.Border;
            return glass.Fill(new(border.Left * RIM, border.Top * RIM, border.Right * RIM, border.Bottom * RIM));
        }

        mask.Shape = shape;
        Vector2 size = picture.Rect.Size, natural = new(shape.Width, shape.Height);
        Vector2 fitting = natural * MathF.Min(size.X / natural.X, size.Y / natural.Y);
        return picture.KeepsAspect ? glass.Sized(fitting.X, fitting.Y).At(Spot.Middle) : glass;
    }
}
