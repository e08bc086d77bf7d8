namespace Kestrane.Ombrix;

/// <summary>Shows a bar's prize at once, even over other popups, because the bar waits for it.</summary>
[Asset("prize")]
internal sealed class BarPrizeLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "You won!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => popup.isCanBeOverlay = true;
}
