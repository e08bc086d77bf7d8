namespace Kestrane.Ombrix;

/// <summary>Offers a present for connecting Facebook. The popup stays until the account is connected.</summary>
[Asset("facebookReward")]
internal sealed class FacebookRewardLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Play with friends!";
    protected override string ButtonText => "Connect";
    protected override bool ClosesOnClaim => false;
    protected override bool HasCloseButton => true;
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("party").Sized(PICTURE_SIZE, PICTURE_SIZE);
}
