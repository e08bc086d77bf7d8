namespace Kestrane.Ombrix;

[Asset("trailEntryPopup")]
internal sealed class TrailEntryLayout : EntryPopupLayout<GaePopup>
{
    /// <summary>The size of the things beside the grand prize.</summary>
    private const float SIDE = 170f;

    protected override string Title => "Lotus river";
    protected override string PlayText => "Hop on!";
    protected override string Dye => "Trail";
    protected override string Sign => Currencies.TRAIL_POINTS;
    protected override bool HasTable => true;
    protected override (string Goal, string? More) Words => ("Hop up the river to the spring!", null);

    protected override void AddPicture(Rect scene)
    {
        scene.Image(Currencies.TRAIL_SPINS).Sized(SIDE, SIDE).At(Spot.BottomLeft, 20f, 26f).Stirs().PictureId("currency_sprite");
        scene.Image("balloon").Sized(SIDE, SIDE).At(Spot.BottomRight, 20f, 60f).Breathes().PictureId("popup_image");
    }
}
