namespace Kestrane.Ombrix;

[Asset("pinataIntroPopup")]
internal sealed class PinataIntroLayout() : NoteLayout("Hit it!", "ribbonPinata", "pinata", text: "", "Let's go!");

/// <summary>Tells that no tools are left. The cross closes the note, the button leaves the scene.</summary>
[Asset("outOfBatsPopup")]
internal sealed class OutOfBatsLayout() : NoteLayout("That's all!", "ribbonPinata", "pinata", text: "", "To the board", Look.Orange);

/// <summary>Ends the event, and says so when its badge is pressed afterwards.</summary>
internal abstract class HitCompleteLayout(HitKind kind, string title, string answer)
    : NoteLayout(title, "ribbon" + kind.Dye, kind.Thing, kind.Done, answer);

/// <summary>Shows the toy, the tool that hits it, and the grand prize between them.</summary>
internal abstract class HitEntryLayout(HitKind kind) : EntryPopupLayout<GaePopup>
{
    protected override string Title => kind.Title;
    protected override string Dye => kind.Dye;
    protected override string Sign => kind.Thing;
    protected override string PlayText => "Let's see!";
    protected override (string Goal, string? More) Words => (kind.Promise, null);

    protected override void AddPicture(Rect scene)
    {
        scene.Image(kind.Thing).Sized(172f, 172f).At(Spot.BottomLeft, 8f, 12f).Stirs().PictureId("popup_image");
        scene.Image(kind.Tool).Sized(150f, 150f).At(Spot.BottomRight, 24f, 30f).Breathes().PictureId("currency_sprite");
    }
}
