namespace Kestrane.Ombrix;

/// <summary>What a booster looks like wherever it is seen: its picture in a ring that runs out clockwise.</summary>
internal static class BoosterFaces
{
    /// <summary>What one ticket brings. With more than that the ring stays full for a while.</summary>
    private const float FULL_SECONDS = 1800f;

    /// <summary>Of its size.</summary>
    private const float RING = 0.11f, PICTURE = 0.62f, RIM = 0.05f;
    private static readonly Color track = new(90, 84, 110);

    /// <param name="name">The booster's; its colour and its picture are called so.</param>
    /// <param name="timer">Off: the ring is full.</param>
    /// <param name="isOnBar">What lies around it has pictures of its own, and only one that is meant for the booster is taken.</param>
    public static Rect BoosterFace(this Component parent, string name, float size, Timer? timer = null, bool isOnBar = false)
    {
        Rect face = parent.Area().Sized(size, size);
        face.Image("prizePlate").Fill(-size * RIM);
        face.Image($"slice{name}").Fill().Color = track;

        // Seen in a mirror: what has gone by opens from the top on, like on a clock.
        Image ring = face.Image($"slice{name}").Fill();
        ring.FillShape = FillShape.Clockwise;
        ring.Transform.LocalScale = new Vector3(-1f, 1f, 1f);
        if (timer != null)
            timer.OnTick += _ => ring.FillAmount = Math.Clamp(timer.GetTimer() / FULL_SECONDS, 0f, 1f);

        face.Image("prizePlate").Fill(size * RING);
        face.Image(name).Sized(size * PICTURE, size * PICTURE).At(Spot.Middle).PictureId("booster", orFirst: !isOnBar);
        return face;
    }
}
