namespace Kestrane.Ombrix;

/// <summary>The look of a booster everywhere: its picture in a ring that runs out clockwise.</summary>
internal static class BoosterFaces
{
    /// <summary>Shares of the face's size.</summary>
    private const float RING = 0.11f, PICTURE = 0.62f, RIM = 0.05f;
    private static readonly Color track = new(90, 84, 110);

    /// <param name="name">The booster's name, which is also that of its colour and picture.</param>
    /// <param name="timer">Knows the booster's whole time. Null for a full ring.</param>
    /// <param name="isOnBar">True on a component with pictures of its own, where only a picture that is meant for the booster is used.</param>
    public static Rect BoosterFace(this Component parent, string name, float size, Timer? timer = null, bool isOnBar = false)
    {
        Rect face = parent.Area().Sized(size, size);
        face.Image("prizePlate").Fill(-size * RIM);
        face.Image($"slice{name}").Fill().Color = track;

        // The ring is mirrored, because the elapsed part has to open clockwise from the top.
        Image ring = face.Image($"slice{name}").Fill();
        ring.FillShape = FillShape.Clockwise;
        ring.Transform.LocalScale = new Vector3(-1f, 1f, 1f);
        if (timer != null)
            timer.OnTick += _ => ring.FillAmount = Math.Clamp(timer.GetTimer() / Math.Max(1, timer.WholeSeconds), 0f, 1f);

        face.Image("prizePlate").Fill(size * RING);
        face.Image(name).Sized(size * PICTURE, size * PICTURE).At(Spot.Middle).PictureId("booster", orFirst: !isOnBar);
        return face;
    }
}
