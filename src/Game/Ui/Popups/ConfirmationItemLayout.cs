namespace Kestrane.Ombrix;

[Asset("confirmationGiftPopup")]
internal sealed class ConfirmationGiftLayout : ConfirmationItemLayout;

[Asset("confirmationItemPopUp")]
internal class ConfirmationItemLayout : PopupLayout<ConfirmationItemPopUp>
{
    private const float STAGE_WIDTH = 780f, PICTURE_SIZE = 300f, PRIZE_SIZE = 200f, SCALE_OF_MANY = 0.62f;
    private const int LONGEST_LINE = 3;

    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConfirmationItemPopUp popup)
    {
        // The question may be asked from another popup.
        popup.isCanBeOverlay = true;
        popup.header = panel.Ribbon("");

        Rect stage = panel.Area().Sized(STAGE_WIDTH, PICTURE_SIZE);
        stage.Sunlight(PICTURE_SIZE);
        Image picture = stage.Image("gift").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle).PictureId("");
        popup.picture = picture;
        PrizePanel prizes = popup.prizes = stage.PrizesInLines(PRIZE_SIZE, LONGEST_LINE).At(Spot.Middle).Hidden();
        prizes.OnShown.Add(count => prizes.SetScale(count > LONGEST_LINE ? SCALE_OF_MANY : 1f));

        popup.prizeWords = panel.Text("", Look.Strong).Hidden();

        // The back key also means no.
        popup.finalFinishButton = panel.MainButton("", Look.Green);
        popup.close = popup.closeFinishNowButton = panel.SmallButton("Not now", Look.Grey);

        Rect price = popup.finalFinishButton.Row(gap: 12f).At(Spot.Middle, y: 8f);
        popup.prizeIcon = price.Image("gem").Sized(72f, 72f);
        popup.price = price.Text("", popup.finalFinishButton.Label!.Style);
    }
}
