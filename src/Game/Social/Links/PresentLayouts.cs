namespace Kestrane.Ombrix;

/// <summary>What a link has brought.</summary>
[Asset("deeplinkCollectPopup")]
internal sealed class PresentLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "A present for you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("postbox").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("popup_image");
}

/// <summary>A link whose present the player has had, or that came too late.</summary>
[Asset("deeplinkExpired")]
internal sealed class PresentGoneLayout() : NoteLayout(
    "Already empty", "ribbonBlue", "postbox", "The present of this link is gone.", "All right");
