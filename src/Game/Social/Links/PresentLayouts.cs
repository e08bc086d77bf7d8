namespace Kestrane.Ombrix;

[Asset("deeplinkCollectPopup")]
internal sealed class PresentLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "A present for you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("postbox").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("popup_image");
}

/// <summary>Tells the player that a link has expired, or that its present was collected before.</summary>
[Asset("deeplinkExpired")]
internal sealed class PresentGoneLayout() : NoteLayout(
    "Already empty", "ribbonBlue", "postbox", "The present of this link is gone.", "All right");
