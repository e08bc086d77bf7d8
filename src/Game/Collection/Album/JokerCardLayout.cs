/*
 * Builds the popup in which a joker is exchanged: a scrolled list of sets between a banner and a
 * foot with a switch and a button. JokerScroll fills the list with items made by
 * JokerCardSetLayout, while JokerCardPopup handles the switch and the button.
 */
namespace Kestrane.Ombrix;

/// <summary>The list of all sets, and the joker that the player can exchange.</summary>
[Asset("jokerChoosePopup")]
internal sealed class JokerCardLayout : CanvasLayout<JokerCardPopup>
{
    private const float WIDTH = 1040f, HEAD = 232f, FOOT = 316f;

    /// <summary>The page's colours behind both ends of the list.</summary>
    private static readonly Color upper = new(132, 92, 226), lower = new(91, 59, 171);

    protected override void Build(Rect root, JokerCardPopup popup)
    {
        popup.id = "jokerChoosePopup";
        popup.Fades();
        root.Fill().WholePage("Pass", "joker");

        // The insets keep the list clear of the banner above and of the foot below, so a change to
        // either needs a new HEAD or FOOT.
        Rect sets = root.Area().Fill(new(Top: HEAD, Bottom: FOOT));
        popup.jokerScroll = sets.With<JokerScroll>();
        popup.jokerScroll.infiniteScroll = sets.List(gap: 20f).Fill();
        SoftEdges.AddTo(popup.jokerScroll.infiniteScroll.ScrollView, (upper, lower));
        popup.jokerScroll.itemLayout = new JokerCardSetLayout(WIDTH);

        Image banner = root.Banner("Pick any card!", "ribbonPass", 780f).At(Spot.Top, y: 36f);
        banner.Image("joker").Sized(150f, 150f).At(Spot.Left, -50f, 6f).Stirs();
        popup.close = root.RoundButton(Look.Cross).At(Spot.TopRight, 24f, 36f);

        Rect foot = root.Column(gap: 18f).At(Spot.Bottom, y: 32f);
        // Off at first, which JokerCardPopup treats as a list that includes the cards the player
        // has.
        popup.cardAvailabilityToggle = foot.Switch("", "magnifier", "Only cards I still need", isOnAtFirst: false);
        popup.cardAvailabilityToggle.Sized(760f, 112f);
        popup.chooseButton = foot.MainButton("Take it", Look.Green);
        // This event is also raised when the player declines the confirmation, so the button beats
        // again then.
        popup.OnPlayerSelectCard.Add(popup.chooseButton.Beat);
    }
}
