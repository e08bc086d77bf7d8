/*
 * Builds the album's explanatory popups. Most of them pass a title, a picture name, a text and a
 * button answer through AlbumNoteLayout, which adds the same ribbon to each, and some override
 * AddPicture to draw a scene of their own. PackInfoLayout builds its whole panel itself and stores
 * two buttons in its popup.
 */
namespace Kestrane.Ombrix;

internal abstract class AlbumNoteLayout(string title, string picture, string text, string answer)
    : NoteLayout(title, "ribbonMedium", picture, text, answer);

[Asset("infoPopup")]
internal sealed class AlbumInfoLayout() : AlbumNoteLayout(
    "Your album", "collection",
    "Doubles become card stars, or go to friends who need them. <link=\"odds\"><u>How likely is each card?</u></link>", "Let's go!")
{
    private static readonly (string Picture, string Words)[] steps =
        [("gift", "Open packs"), ("Cards/card_6_9", "Fill whole sets"), ("chestGold", "All sets open this")];

    protected override void AddPicture(Rect panel, PopUp popup)
    {
        Rect row = panel.Row(gap: 18f);
        // The three cards and their gaps take 3 × 252 + 2 × 18 = 792 units in width; a fourth step
        // would make that 1062.
        foreach ((string picture, string words) in steps)
        {
            Rect step = row.Card(252f, 300f);
            step.Image(picture).Sized(168f, 168f).KeepsAspect = true;
            step.Text(words, Look.Strong with { Size = 36f }).Sized(212f, 92f);
        }
    }
}

[Asset(ID)]
internal sealed class PackInfoLayout : PopupLayout<ButtonPopUp>
{
    public const string ID = "packInfoPopup";

    protected override void Build(Rect panel, ButtonPopUp popup)
    {
        panel.Ribbon("Surprise!", "ribbonMedium");
        panel.Hero("packLarge");
        panel.Words("Nobody knows which cards are in a pack. They all go into your album.");
        // Gets no press handler here, unlike actionButton, which closes the popup.
        popup.button = panel.SmallButton("How likely?", Look.Blue, 360f);
        popup.actionButton = panel.MainButton("Got it!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

[Asset("albumRecomplete")]
internal sealed class AlbumRecompleteLayout() : AlbumNoteLayout(
    "Once more?", "chestGold", "Your album is full! Empty it, and all its prizes can be won again. Your card stars stay with you.", "Start over");

[Asset("pass_entry")]
internal sealed class AlbumEntryLayout() : AlbumNoteLayout(
    "A new album!", "packLarge", "Sets full of cards, and a golden chest for whoever finds them all.", "Let's go!")
{
    /// <summary>
    /// From back to front: the side cards lean outwards, and the larger middle card comes last, so
    /// it covers their inner edges. Before tilting, the left card spans -355 to -105 and the middle
    /// one -140 to 140, an overlap of 35 units.
    /// </summary>
    private static readonly FannedCard[] fan = [new(new(-230f, 30f), 14f, 250f), new(new(230f, 30f), -14f, 250f), new(new(0f, 66f), 0f, 280f)];

    /// <summary>Shows cards behind the bag that contains them.</summary>
    protected override void AddPicture(Rect panel, PopUp popup)
    {
        Rect place = panel.Area().Sized(760f, 430f);
        place.Sunlight(400f);
        place.Fan(fan);
        place.Image("packLarge").Sized(190f, 247f).At(Spot.Bottom, y: -30f).Stirs().PictureId("popup_image");
    }
}

[Asset("jokerReceivePopup")]
internal sealed class JokerReceiveLayout() : AlbumNoteLayout(
    "A joker!", "joker", "It becomes any card you like. Which one do you need most?", "Choose a card")
{
    protected override void AddPicture(Rect panel, PopUp popup)
    {
        Rect place = panel.Area().Sized(760f, 430f);
        place.Sunlight(430f);
        // Fan returns the new CardFan, so cards[0] is the one place given to it. The card is drawn
        // at once from a local picture, with the same rarity that FindRarity gives to jokers.
        place.Fan(new FannedCard(new(0f, 10f), 4f, CardLayout.WIDTH)).cards[0]
            .Render(new CardFace("Joker", place.Host.Assets.GetPicture("joker"), FramedCard.RAREST));
    }
}
