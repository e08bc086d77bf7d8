namespace Kestrane.Ombrix;

[Asset("connectionLostPopup")]
internal sealed class ConnectionLostLayout : PopupLayout<ConnectionLostPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConnectionLostPopup popup)
    {
        panel.Ribbon("Connection lost");
        panel.Hero("satellite");
        panel.Text("The islands can't be reached right now. Nothing you have done is lost.", Look.Body);
        popup.retry = panel.MainButton("Try again", Look.Orange);
    }
}
