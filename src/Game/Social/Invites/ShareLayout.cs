namespace Kestrane.Ombrix;

/// <summary>Tells the player that the invite link is copied, and offers to send it by mail.</summary>
[Asset("sharePopup")]
internal sealed class ShareLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Link copied!", "ribbonBlue");
        panel.Hero("invite", size: 300f);
        panel.Text("Paste it wherever you talk to your friend, or send it by email. It works for all who play in your world.", Look.Body);
        popup.cancelButton = panel.MainButton("Done", Look.Green);
        popup.confirmButton = panel.SmallButton("Write an email", Look.Blue, width: 360f);
    }
}
