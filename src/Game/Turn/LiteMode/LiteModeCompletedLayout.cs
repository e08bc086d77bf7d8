namespace Kestrane.Ombrix;

/// <summary>The light steps are used up. Closing it leads back to the usual game.</summary>
[Asset("liteModeCompletedPopup")]
internal sealed class LiteModeCompletedLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Well played!");
        panel.Hero("medal");
        panel.Text("That was your last light step. What you have won is yours.", Look.Body);
        popup.actionButton = panel.MainButton("Back to the game", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
