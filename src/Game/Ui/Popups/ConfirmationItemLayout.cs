namespace Kestrane.Ombrix;

[Asset("confirmationGiftPopup")]
internal sealed class ConfirmationGiftLayout : ConfirmationItemLayout;

[Asset("confirmationItemPopUp")]
internal class ConfirmationItemLayout : PopupLayout<ConfirmationItemPopUp>
{
    private const float PICTURE_SIZE = 300f;

    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConfirmationItemPopUp popup)
    {
        // Whoever asks may have a popup of its own.
        popup.isCanBeOverlay = true;
        popup.header = panel.Ribbon("");

        popup.dynamicImageHolder = panel.Holder(panel.Hero("gift", PICTURE_SIZE));

        // The back key says no, too.
        popup.finalFinishButton = panel.MainButton("", Look.Green);
        popup.close = popup.closeFinishNowButton = panel.SmallButton("Not now", Look.Grey);

        Rect price = popup.finalFinishButton.Row(gap: 12f).At(Spot.Middle, y: 8f);
        popup.prizeIcon = price.Image("gem").Sized(72f, 72f);
        popup.price = price.Text("", popup.finalFinishButton.Label!.Style);
    }
}
