/*
 * Thanks the player after the visit, with a heart; LikeUsManager fills in the prizes and waits for
 * it to close.
 */
namespace Kestrane.Ombrix;

[Asset("likeusRewards")]
internal sealed class LikeUsRewardsLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Thank you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("heart").Sized(PICTURE_SIZE, PICTURE_SIZE);
}
