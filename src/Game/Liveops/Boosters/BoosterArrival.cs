/*
 * Plays a booster's arrival as one awaited sequence on a temporary area, which is removed at the
 * end even if a step throws. Arrive runs the movement, while Dress puts in the ticket's picture
 * and Say the text.
 */
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The arrival of a booster: it grows in the middle of the screen, says what it does, and flies to its place.</summary>
internal static class BoosterArrival
{
    private const float SIZE = 420f, PLACE_SIZE = 96f;
    private const float GROW_SECONDS = 0.35f, REST_SECONDS = 0.4f, FLY_SECONDS = 0.5f;

    /// <summary>The order above popups.</summary>
    private const int ORDER = 50;

    /// <param name="images">The pictures of the ticket, if it has its own.</param>
    public static async Task Arrive(
        this Component screen, string booster, Task<string> words, Component target, IReadOnlyList<Dictionary<string, object?>>? images = null)
    {
        Rect place = screen.Area().At(Spot.Middle);
        place.Order = ORDER;
        try
        {
            Rect face = place.BoosterFace(booster, SIZE).At(Spot.Middle);
            Label name = face.Text("", Look.Title with { Size = 84f }).At(Spot.Bottom, y: -100f);
            // Not awaited, so slow words don't hold up the animation; the name stays empty until
            // they come.
            Say(name, words).Forget("Showing a booster's name");
            // Keeps the face invisible while Dress waits for its picture.
            face.SetScale(0f);
            await Dress(face, images);
            face.Sound("booster").Play();
            await face.Animate(GROW_SECONDS, face.SetScale, Curve.OutBack);
            await face.Clock.GameDelay(REST_SECONDS, face.UntilDestroyed);

            name.Hide();
            // Shrinks the face to 96 / 420, about 0.23, during the flight. It isn't awaited,
            // because the movement below takes the same time and is.
            _ = face.ScaleTo(PLACE_SIZE / SIZE, FLY_SECONDS, Curve.InOutCubic);
            // The end point is read once, so a target that moves later isn't followed. Without a
            // target the face shrinks where it is.
            Vector3 start = place.Position, end = target.Exists() ? target.Transform.Position : start;
            await face.Animate(FLY_SECONDS, t => place.Position = Vector3.Lerp(start, end, t), Curve.InOutCubic);
            if (target.Exists())
                target.SmallJoy();
        }
        finally
        {
            if (place.Exists())
                place.SceneObject.Destroy();
        }
    }

    private static async Task Dress(Rect face, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        // Single throws unless the face holds exactly one dynamic picture.
        DynamicImage picture = face.SceneObject.GetAllBelow<DynamicImage>().Single();
        // Prefers the image with the picture's id, then the first one; with neither, the face
        // keeps its built-in picture. The wait is limited, so a slow download can't stall the
        // arrival.
        if ((DynamicImageHolder.FindById(images, picture.Id) ?? images?.FirstOrDefault()) is { } own)
            await Task.WhenAny(picture.CreateAsset(own), face.Clock.Delay(Pictures.PATIENCE_SECONDS, face.UntilDestroyed));
    }

    private static async Task Say(Label name, Task<string> words)
    {
        string said = await words;
        // The words may come after the arrival has ended and its label is destroyed.
        if (name.Exists())
            name.Text = said;
    }
}
