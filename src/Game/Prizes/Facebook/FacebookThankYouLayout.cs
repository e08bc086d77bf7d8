/*
 * Thanks the player with a handshake above the prizes that FacebookManager fills in; closing it
 * starts the payment.
 */
namespace Kestrane.Ombrix;

[Asset("facebookThankYou")]
internal sealed class FacebookThankYouLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Thank you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("handshake").Sized(PICTURE_SIZE, PICTURE_SIZE);
}
