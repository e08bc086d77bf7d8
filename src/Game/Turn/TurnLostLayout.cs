namespace Kestrane.Ombrix;

/// <summary>Tells the player that the server is reachable, but couldn't process a turn. The game reports the turn again at its next start.</summary>
[Asset(ID)]
internal sealed class TurnLostLayout : PopupLayout<PopUp>
{
    public const string ID = "turnLostPopup";

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Not counted yet");
        panel.Hero("tools", 240f);
        panel.Text("Your last bridge couldn't be saved. The game tries again when you next start it. You can keep building.", Look.Body).Sized(760f);
        Button close = panel.MainButton("Continue", Look.Green);
        close.OnClick.Add(popup.Close);
    }
}
