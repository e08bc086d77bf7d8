namespace Kestrane.Ombrix;

[Asset("deeplinkCollectPopup")]
internal sealed class PresentLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "A gift for you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) =>
        stage.Image("postbox").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("popup_image");
}

/// <summary>Tells the player that a link has expired, that its present was collected before, or that the server doesn't answer.</summary>
[Asset("deeplinkExpired")]
internal sealed class PresentGoneLayout() : NoteLayout("Nothing inside", "ribbonBlue", "postbox", GONE, "All right")
{
    public const string GONE = "The gift of this link is gone.", LATER = "Its gift can't be opened now. Please try again later.";
}
