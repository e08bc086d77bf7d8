namespace Kestrane.Ombrix;

/// <summary>What a bar has brought. It comes at once, also over others: the bar waits for it.</summary>
[Asset("prize")]
internal sealed class BarPrizeLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "You won!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => popup.isCanBeOverlay = true;
}
