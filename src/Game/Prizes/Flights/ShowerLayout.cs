namespace Kestrane.Ombrix;

internal sealed class ShowerLayout(string picture, float flightSeconds) : CanvasLayout<Shower>
{
    /// <summary>From the arrival of the first to that of the last one.</summary>
    public const float SECONDS_BETWEEN_ENDS = COUNT * Shower.GAP_SECONDS;
    private const int COUNT = 12;
    private const float SIZE = 92f;

    protected override void Build(Rect root, Shower shower)
    {
        shower.flightSeconds = flightSeconds;
        for (int i = 0; i < COUNT; i++)
        {
            Image each = root.Image(picture).Sized(SIZE, SIZE).At(Spot.Middle).PictureId("");
            each.KeepsAspect = each.IgnoresPresses = true;
            shower.pictures.Add(each);
        }

        // The first one lies on top, for it leaves first.
        shower.pictures.Reverse();
    }
}
