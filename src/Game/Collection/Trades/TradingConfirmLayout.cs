/*
 * Builds the popup that offers to send, ask for or accept one card, and two small messages about
 * how a sending went. Build fills the popup's fields and adds a handler to the scene event of each
 * trade state. TradingConfirmPopup.Render later raises the event that fits the state, and its
 * handler calls Tell, which sets the heading, the text and the visible button. The two trade
 * layouts differ in isAsked, which rules out asking, and in the overlay flag. The popup's Created
 * reads the buttons, so they have to be assigned by then.
 */
namespace Kestrane.Ombrix;

/// <summary>A card with the buttons for the trades that are possible.</summary>
/// <param name="isAsked">A friend has asked for the card, so the player can only send it.</param>
internal abstract class TradingConfirmLayout(bool isAsked) : PopupLayout<TradingConfirmPopup>
{
    protected override void Build(Rect panel, TradingConfirmPopup popup)
    {
        Label title = panel.Ribbon("Friends", "ribbonMedium");
        Rect place = panel.Area().Sized(CardLayout.WIDTH * 1.5f, CardLayout.HEIGHT * 1.34f);
        place.Sunlight(420f);

        // No light behind a missing card, because it would shine through.
        place.Image("cardBlue").Sized(CardLayout.WIDTH * 1.24f, CardLayout.HEIGHT * 1.24f).At(Spot.Middle, y: 8f);
        popup.cardItem = place.Add(new CardItemLayout<CardItem>(CardLayout.WIDTH * 1.3f)).At(Spot.Middle);
        // The card itself takes no presses, so an answer can only come from the buttons below.
        popup.cardItem.card.clickButton!.IsInteractable = false;
        Label words = panel.Text("", Look.Body);
        popup.notTradableText = panel.Text("Cards that are here for a short while can't change hands.", Look.Body).Hidden();
        Rect answers = panel.Row(gap: 24f);
        // In spite of its field's name, this button asks friends for the card: the popup's Created
        // ties it to OnCardAsked.
        popup.cancelButton = answers.Button("Ask for it", Look.Blue).Sized(370f, 136f);
        popup.confirmButton = answers.Button("Send one", Look.Green).Sized(370f, 136f);
        popup.collectButton = answers.MainButton("Take it", Look.Green);

        popup.OnCardNormal.Add(() => Tell(
            "Send one?", isAsked ? "You have more than one, and your friend has none!" : "You have more than one. A friend may need it!",
            canSend: true));
        // With isAsked false, the player may ask for a second copy. With isAsked true, no button
        // is left, and the text alone explains why.
        popup.OnNeedMoreThanOneCard.Add(() => Tell(
            "Your only one", isAsked ? "It stays with you until you find another." : "It stays with you. Ask friends for a second one!",
            canAsk: !isAsked));
        popup.OnCardZero.Add(() => Tell(
            "Still missing", isAsked ? "You haven't got it yourself yet." : "A friend may have one too many. Just ask!", canAsk: !isAsked));
        popup.OnDailyTradeLimitReached.Add(() => Tell("Enough for today", "You can send cards again tomorrow.", canAsk: !isAsked));
        popup.OnCardGolden.Add(() => Tell("Too precious", "The rarest cards can't be sent. Look for them in packs!"));
        // The text is empty because notTradableText gives the reason. The popup's Render shows
        // that label when isTradableByType is false, whatever the state.
        popup.OnCardNotTradable.Add(() => Tell("Not for long", ""));
        // Raised by ShowCollect and not by Render, so a gift doesn't pass through the trade
        // states.
        popup.OnDisplayCardCollect.Add(() => Tell("For you!", "A friend has sent you this card.", canCollect: true));

        // Each call sets all three buttons, so nothing remains of an earlier state when the popup
        // is rendered again. The callers name at most one button, and those they leave out are
        // hidden.
        void Tell(string heading, string text, bool canSend = false, bool canAsk = false, bool canCollect = false)
        {
            (title.Text, words.Text) = (heading, text);
            words.SceneObject.SetActive(text.Length > 0);
            popup.confirmButton.SceneObject.SetActive(canSend);
            popup.cancelButton.SceneObject.SetActive(canAsk);
            popup.collectButton.SceneObject.SetActive(canCollect);
        }
    }
}

[Asset("tradingConfirmCardSelectedPopup")]
internal sealed class AlbumTradeLayout() : TradingConfirmLayout(isAsked: false);

/// <summary>Opens on top of the inbox.</summary>
[Asset("inboxConfirmCardSelectedPopup")]
internal sealed class PostTradeLayout() : TradingConfirmLayout(isAsked: true)
{
    protected override void Build(Rect panel, TradingConfirmPopup popup)
    {
        base.Build(panel, popup);
        popup.isCanBeOverlay = true;
    }
}

/// <summary>Confirms that the player has sent a card that a friend had asked for.</summary>
[Asset("cardSentMessage")]
internal sealed class CardSentLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        card.Image("invite").Sized(110f, 110f);
        popup.text = card.Text("It's on its way. How kind!", Look.Hint);
        popup.OnOpen.Add(card.Sound("whoosh").Play);
    }
}

/// <summary>Says that a card hasn't been sent.</summary>
[Asset(ID)]
internal sealed class CardKeptLayout() : NoteLayout(
    "Still yours", "ribbonBlue", "invite", "The card couldn't be sent. Perhaps you aren't friends any more.", "Good!")
{
    /// <summary>
    /// The attribute above needs a compile-time constant, so this can't become a static readonly
    /// field.
    /// </summary>
    public const string ID = "cardKeptPopup";
}
