/*
 * Builds a shaded screen with one large card, which CardPopup.Render fills and MoveAvatar moves.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows only the card. A press anywhere closes it.</summary>
[Asset("cardtooltipPopup")]
internal sealed class CardPopupLayout : CanvasLayout<CardPopup>
{
    protected override void Build(Rect root, CardPopup popup)
    {
        (popup.id, popup.isCanBeOverlay) = ("cardtooltipPopup", true);
        popup.Fades(seconds: 0.12f);
        root.Fill().Shade();
        popup.cardItem = root.Add(new CardItemLayout<CardItem>(480f)).At(Spot.Middle);
        popup.cardItem.card.clickButton!.IsInteractable = false;
        // Added last, so that it covers the card and the shade.
        popup.close = root.Button().Fill();
    }
}
