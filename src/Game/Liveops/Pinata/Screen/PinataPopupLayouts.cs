namespace Kestrane.Ombrix;

/// <summary>What to do here.</summary>
[Asset("pinataIntroPopup")]
internal sealed class PinataIntroLayout() : NoteLayout("Hit it!", "ribbonPinata", "pinata", text: "", "Let's go!");

/// <summary>There is nothing left to hit with. The cross stays, the button leaves.</summary>
[Asset("outOfBatsPopup")]
internal sealed class OutOfBatsLayout() : NoteLayout("That's all!", "ribbonPinata", "pinata", text: "", "To the board", Look.Orange);

/// <summary>There is nothing left to be hit.</summary>
[Asset("pinataCompletePopup")]
internal sealed class PinataCompleteLayout() : NoteLayout("Hooray!", "ribbonPinata", "pinata", text: "", "Great!");

/// <summary>The same in the deep.</summary>
[Asset("hiddenChestCompletePopup")]
internal sealed class HiddenChestCompleteLayout() : NoteLayout("Treasure found!", "ribbonDeepChest", "chestWood", text: "", "Up we go!");

/// <summary>The same among the toys.</summary>
[Asset("jackInTheBoxCompletePopup")]
internal sealed class JackInTheBoxCompleteLayout() : NoteLayout("Boing!", "ribbonJack", "gift", text: "", "Bye, Jack!");

/// <summary>Leads to the donkey.</summary>
[Asset("pinataEntryPopup")]
internal sealed class PinataEntryLayout() : HitEntryLayout(HitKind.Pinata);

/// <summary>Leads to the chest.</summary>
[Asset("hiddenChestEntryPopup")]
internal sealed class HiddenChestEntryLayout() : HitEntryLayout(HitKind.Chest);

/// <summary>Leads to the toy box.</summary>
[Asset("jackInTheBoxEntryPopup")]
internal sealed class JackInTheBoxEntryLayout() : HitEntryLayout(HitKind.Jack);

/// <summary>What hangs there on one side, what it is hit with on the other, and the grand prize between them.</summary>
internal abstract class HitEntryLayout(HitKind kind) : EntryPopupLayout<GaePopup>
{
    protected override string Title => kind.Title;
    protected override string Dye => kind.Dye;
    protected override string Sign => kind.Thing;
    protected override string PlayText => "Hit it!";
    protected override bool HasTable => false;

    protected override void AddPicture(Rect scene)
    {
        scene.Image(kind.Thing).Sized(196f, 196f).At(Spot.BottomLeft, 12f, 20f).Stirs().PictureId("popup_image");
        scene.Image(kind.Tool).Sized(150f, 150f).At(Spot.BottomRight, 24f, 30f).Breathes().PictureId("currency_sprite");
    }
}
