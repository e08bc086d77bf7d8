namespace Kestrane.Ombrix;

/// <summary>Nothing but the card. A press anywhere closes it.</summary>
[Asset("cardtooltipPopup")]
internal sealed class CardPopupLayout : CanvasLayout<CardPopup>
{
    private const float CLOSE_SECONDS = 0.12f;

    protected override void Build(Rect root, CardPopup popup)
    {
        (popup.id, popup.isCanBeOverlay) = ("cardtooltipPopup", true);
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();
        popup.cardItem = root.Add(new CardItemLayout<CardItem>(480f)).At(Spot.Middle);
        popup.cardItem.card.clickButton!.IsInteractable = false;
        popup.close = root.Button().Fill();
        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t => popup.canvasGroup.Alpha = t);
        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
    }
}
