namespace Kestrane.Ombrix;

/// <summary>
/// Shows a bar's prize at once, even over other popups, because the bar waits for it. The event's picture and header say what it is for.
/// </summary>
[Asset("prize")]
internal sealed class BarPrizeLayout : RewardLayout<RewardClaimPopup>
{
    private const float SIGN = 190f;

    protected override string Title => "You won!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup)
    {
        popup.isCanBeOverlay = true;
        popup.usualHeader = Title;
        popup.headerTMP = popup.ribbonText;
        Image sign = popup.image = stage.Image("white").Sized(SIGN, SIGN).Breathes().PictureId("currency_sprite", orFirst: true).Hidden();
        (sign.Picture, sign.KeepsAspect, sign.Transform.SiblingIndex) = (null, true, 0);
    }
}
