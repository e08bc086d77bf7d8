/*
 * Builds the entry popup with two sets of pictures, one for each board, of which
 * DiceEventEntryPopup.Render shows one.
 */
namespace Kestrane.Ombrix;

[Asset("diceEventEntryPopup")]
internal sealed class DiceEventEntryLayout : EntryPopupLayout<DiceEventEntryPopup>
{
    protected override string Title => "Picnic";
    protected override string PlayText => "Roll the dice!";
    protected override string Dye => "Dice";
    protected override string Sign => Currencies.DICE_POINTS;
    protected override (string Goal, string? More) Words => (DiceEventEntryPopup.GOAL, null);

    protected override bool HasTable => true;

    /// <summary>
    /// Stays empty because Build adds the pictures itself, once the prize panel exists.
    /// </summary>
    protected override void AddPicture(Rect scene)
    {
    }

    protected override void Build(Rect panel, DiceEventEntryPopup popup)
    {
        // Has to come first, since the lines below need the grandPrizePanel that it makes.
        base.Build(panel, popup);

        // The grand prize stands in the middle. The golden board has none.
        Rect scene = popup.grandPrizePanel!.Rect.Parent!.Area().Fill();
        // Taking over the panel's index puts the pictures before it among the siblings, and so
        // behind the prize.
        scene.SiblingIndex = popup.grandPrizePanel.Transform.SiblingIndex;
        popup.bgRegular = AddPictures(scene, "cake", 210f, 14f);
        popup.bgGolden = AddPictures(scene, "crown", 280f, 110f).Hidden();
    }

    /// <summary>
    /// Both sets use the same picture ids, so one event picture serves either board.
    /// </summary>
    private static Rect AddPictures(Rect scene, string goal, float size, float margin)
    {
        Rect place = scene.Area().Fill();
        place.Image(Currencies.DICE_THROWS).Sized(size, size).At(Spot.BottomLeft, margin, 30f).Stirs().PictureId("currency_sprite");
        place.Image(goal).Sized(size, size).At(Spot.BottomRight, margin, 30f).Stirs().PictureId("popup_image");
        return place;
    }
}
