namespace Kestrane.Ombrix;

[Asset("duelEventEntryPopup")]
internal sealed class DuelEntryLayout : EntryPopupLayout<GaePopup>
{
    protected override string Title => "Duel";
    protected override string Dye => "Duel";
    protected override (string Goal, string More) Words => ("Whose bridge is first?", "Win again and again for the grand prize.");
    protected override bool HasBar => false;

    protected override void AddPicture(Rect scene)
    {
        scene.Image("Avatar/fox").Sized(190f, 190f).At(Spot.BottomLeft, 70f, 30f).Stirs();
        scene.Image("Avatar/raccoon").Sized(190f, 190f).At(Spot.BottomRight, 70f, 30f).Stirs();
        scene.Image("raceFlag").Sized(130f, 130f).At(Spot.Top, y: 60f).PictureId("popup_image");
    }
}
