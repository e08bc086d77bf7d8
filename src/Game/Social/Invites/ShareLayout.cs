namespace Kestrane.Ombrix;

/// <summary>The player's link is copied already; a mail is one press further.</summary>
[Asset("sharePopup")]
internal sealed class ShareLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Link copied!", "ribbonBlue");
        panel.Hero("invite", size: 300f);
        panel.Text("Paste it wherever you talk to your friend, or send it by mail.", Look.Body);
        popup.cancelButton = panel.MainButton("Done", Look.Green);
        popup.confirmButton = panel.SmallButton("Write a mail", Look.Blue, width: 360f);
    }
}
