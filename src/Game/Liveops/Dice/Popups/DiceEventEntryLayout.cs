namespace Kestrane.Ombrix;

[Asset("diceEventEntryPopup")]
internal sealed class DiceEventEntryLayout : EntryPopupLayout<DiceEventEntryPopup>
{
    protected override string Title => "Picnic";
    protected override string PlayText => "Roll the dice!";
    protected override string Dye => "Dice";
    protected override string Sign => "DP";
    protected override bool HasTable => false;

    protected override void AddPicture(Rect scene)
    {
    }

    protected override void Build(Rect panel, DiceEventEntryPopup popup)
    {
        base.Build(panel, popup);
        panel.Text("Baskets on pillars bring more throws.", Look.Body).Transform.SiblingIndex = popup.play.Transform.SiblingIndex;

        // The grand prize has the middle; the golden board has none.
        Rect scene = popup.grandPrizePanel!.Rect.Parent!.Area().Fill();
        scene.SiblingIndex = popup.grandPrizePanel.Transform.SiblingIndex;
        popup.bgRegular = AddPictures(scene, "DS", "DP", 112f, 10f);
        popup.bgGolden = AddPictures(scene, "DS", "crown", 250f, 130f).Hidden();
    }

    private static Rect AddPictures(Rect scene, string left, string right, float size, float margin)
    {
        Rect place = scene.Area().Fill();
        place.Image(left).Sized(size, size).At(Spot.BottomLeft, margin, 22f).Stirs();
        place.Image(right).Sized(size, size).At(Spot.BottomRight, margin, 22f).Stirs();
        return place;
    }
}
