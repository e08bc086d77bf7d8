/*
 * Builds the ribbon's timer before its face, because BoosterFace subscribes to that timer to drain
 * the ring.
 */
namespace Kestrane.Ombrix;

internal sealed class BetBoosterRibbonLayout : CanvasLayout<BetBoosterRibbon>
{
    private const float SIZE = 72f;

    protected override void Build(Rect root, BetBoosterRibbon ribbon)
    {
        root.Sized(SIZE, SIZE).PopsIn();
        ribbon.timer = root.Area().With<Timer>();
        ribbon.button = root.With<Button>();
        root.BoosterFace("BetMania", SIZE, ribbon.timer).At(Spot.Middle);
    }
}
