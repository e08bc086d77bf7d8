namespace Kestrane.Ombrix;

[Asset("treasureInfoPopup")]
internal sealed class TreasureInfoLayout() : NoteLayout("How it works", "ribbonDig", "chestGold", text: "", "Let's go!");

/// <summary>Shows the tool, the thing that it opens, and the grand prize between them.</summary>
internal abstract class TreasureEntryLayout(TreasureLook look, string thing) : EntryPopupLayout<GaePopup>
{
    protected override string Title => look.Title;
    protected override string Dye => look.Dye;
    protected override string Sign => "map";
    protected override bool HasTable => true;
    protected override string PlayText => "Find it!";
    protected override (string Goal, string? More) Words => ("Find the hidden treasures!", null);

    protected override void AddPicture(Rect scene)
    {
        scene.Image(thing).Sized(180f, 180f).At(Spot.BottomLeft, 16f, 24f).Stirs().PictureId("popup_image");
        scene.Image(look.Tool).Sized(160f, 160f).At(Spot.BottomRight, 24f, 30f).Breathes().PictureId("currency_sprite");
    }
}

[Asset("fortunechaseEntryPopup")]
internal sealed class SandEntryLayout() : TreasureEntryLayout(TreasureLook.Sand, "map");

[Asset("poppin_crazeEntryPopup")]
internal sealed class BalloonEntryLayout() : TreasureEntryLayout(TreasureLook.Balloons, "balloon");

[Asset("zezezerovudirizEntryPopup")]
internal sealed class RockEntryLayout() : TreasureEntryLayout(TreasureLook.Rock, "gem");

internal abstract class TreasureCompleteLayout(TreasureLook look) : NoteLayout(
    "All found!", $"ribbon{look.Dye}", "chestGoldOpen", "There is nothing left to find. See you next time!", "Great!");

[Asset("fortunechaseCompletePopup")]
internal sealed class SandCompleteLayout() : TreasureCompleteLayout(TreasureLook.Sand);

[Asset("poppin_crazeCompletePopup")]
internal sealed class BalloonCompleteLayout() : TreasureCompleteLayout(TreasureLook.Balloons);

[Asset("zezezerovudirizCompletePopup")]
internal sealed class RockCompleteLayout() : TreasureCompleteLayout(TreasureLook.Rock);
