/*
 * Builds a popup with one large card, a line of text and two answers, and stores them in the
 * popup's fields. CardChooseConfirmPopup.Render fills in the card and the text later, which is why
 * the label starts empty.
 */
namespace Kestrane.Ombrix;

/// <summary>Asks for confirmation before a joker is exchanged.</summary>
[Asset("cardConfirmPopup")]
internal sealed class CardChooseConfirmLayout : PopupLayout<CardChooseConfirmPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, CardChooseConfirmPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("This one?", "ribbonPass");
        // The card is 1.3 times its normal size, so factors of 1.5 and 1.34 leave a margin around
        // it.
        Rect place = panel.Area().Sized(CardLayout.WIDTH * 1.5f, CardLayout.HEIGHT * 1.34f);
        place.Sunlight(420f);
        popup.cardItem = place.Add(new CardItemLayout<CardItem>(CardLayout.WIDTH * 1.3f)).At(Spot.Middle);
        popup.cardItem.card.clickButton!.IsInteractable = false;
        popup.deal = panel.Text("", Look.Body);
        Rect answers = panel.Row(gap: 24f);
        popup.cancelButton = answers.Button("Look again", Look.Blue).Sized(360f, 136f);
        popup.confirmButton = answers.Button("Take it", Look.Green).Sized(360f, 136f);
    }
}
