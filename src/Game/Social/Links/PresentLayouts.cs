namespace Kestrane.Ombrix;

/// <summary>What a link has brought.</summary>
[Asset("deeplinkCollectPopup")]
internal sealed class PresentLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "A present for you!";
    protected override void AddPicture(Rect stage, RewardClaimPopup popup) => stage.Image("postbox").Sized(PICTURE_SIZE, PICTURE_SIZE);
}

/// <summary>A link whose present the player has had, or that came too late.</summary>
[Asset("deeplinkExpired")]
internal sealed class PresentGoneLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Already empty", "ribbonBlue");
        panel.Hero("postbox");
        panel.Text("The present of this link is gone.", Look.Body);
        panel.MainButton("All right", Look.Green).OnClick.Add(popup.Close);
    }
}
