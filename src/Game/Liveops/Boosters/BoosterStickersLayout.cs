namespace Kestrane.Ombrix;

/// <summary>Boosters that have no other place on the board, side by side.</summary>
internal sealed class BoosterStickersLayout : CanvasLayout<StickerContainer>
{
    protected override void Build(Rect root, StickerContainer container)
    {
        Rect row = root.Row(gap: 20f).At(Spot.Top);
        container.stickers = [.. from name in (string[])["StealCraze", "IslandBoom"] select row.Add(new BoosterPackItemLayout(name)).Hidden()];
    }
}
