namespace Kestrane.Ombrix;

/// <summary>The server is there, but fails over a turn. It is told of it once more when the game starts the next time.</summary>
[Asset(ID)]
internal sealed class TurnLostLayout : PopupLayout<PopUp>
{
    public const string ID = "turnLostPopup";

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Not counted yet");
        panel.Hero("tools", 240f);
        panel.Text("Your last bridge couldn't be written down. The game tries again at its next start. You can go on building.", Look.Body).Sized(760f);
        Button close = panel.MainButton("Go on", Look.Green);
        close.OnClick.Add(popup.Close);
    }
}
