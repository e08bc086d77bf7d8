namespace Kestrane.Ombrix;

/// <summary>Tells the player that an action has failed, and has cost nothing.</summary>
[Asset(ID)]
internal sealed class ErrorLayout : PopupLayout<PopUp>
{
    public const string ID = "errorPopup";

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("That didn't work");
        panel.Hero("tools", 240f);
        panel.Text("But nothing is lost. Please try again.", Look.Body).Sized(760f);
        Button close = panel.MainButton("OK", Look.Green);
        close.OnClick.Add(popup.Close);
    }
}
