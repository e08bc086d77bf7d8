namespace Kestrane.Ombrix;

[Asset("connectionLostPopup")]
internal sealed class ConnectionLostLayout : PopupLayout<ConnectionLostPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConnectionLostPopup popup)
    {
        popup.title = panel.Ribbon("Connection lost");
        panel.Hero("satellite");
        popup.text = panel.Text("The islands can't be reached right now.", Look.Body);
        popup.retry = panel.MainButton("Try again", Look.Orange);
    }
}
