namespace Kestrane.Ombrix;

/// <summary>Says that the player has logged in on another device. Closing it logs them in here again.</summary>
[Asset("sessionRevokedPopup")]
internal sealed class SessionRevokedLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Playing elsewhere");
        panel.Hero("island");
        panel.Text("Your island is open on another device. It can only be in one place at a time.", Look.Body);
        popup.actionButton = panel.MainButton("Play here", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
