/*
 * Builds the reveal of a single card by adding a shade, banner, light, card and turning sound to
 * the shared layout, which SentCardLayout takes over whole.
 */
namespace Kestrane.Ombrix;

[Asset("collectingCard")]
internal class CollectionCardLayout : CardsRevealLayout<CollectionCardPopup>
{
    private const float WIDTH = 520f;

    protected override void Build(Rect root, CollectionCardPopup popup)
    {
        // Comes before the shared parts, so that it lies behind them.
        root.Shade();
        base.Build(root, popup);
        popup.stage.Banner("", "ribbon", 820f, out popup.title).At(Spot.Middle, y: 520f);
        popup.stage.StageLight(WIDTH * 3f);
        popup.cardItem = popup.stage.Add(new CardItemLayout<CardItem>(WIDTH)).At(Spot.Middle, y: 30f);
        // The next button is hidden during the reveal, when a press could otherwise reach the
        // card's own button.
        popup.cardItem.card.clickButton!.IsInteractable = false;
        popup.turn = root.Sound("cardTurn");
    }
}

/// <summary>A card that a friend has sent. It opens on top of the inbox.</summary>
[Asset("collectingCardTrading")]
internal sealed class SentCardLayout : CollectionCardLayout
{
    protected override void Build(Rect root, CollectionCardPopup popup)
    {
        base.Build(root, popup);
        popup.isCanBeOverlay = true;
    }
}
