namespace Kestrane.Ombrix;

/// <summary>The boosters that have no other place on the board, side by side.</summary>
internal sealed class BoosterStickersLayout : CanvasLayout<StickerContainer>
{
    private const float GAP = 20f;

    protected override void Build(Rect root, StickerContainer container)
    {
        // Each sticker keeps its place, even when the other one is missing.
        root.Sized(2f * BoosterPackItemLayout.SIZE + GAP, BoosterPackItemLayout.SIZE);
        container.stickers =
        [
            root.Add(new BoosterPackItemLayout("StealCraze")).At(Spot.Left).Hidden(),
            root.Add(new BoosterPackItemLayout("IslandBoom")).At(Spot.Right).Hidden(),
        ];
    }
}
