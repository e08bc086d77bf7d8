namespace Kestrane.Ombrix;

/// <summary>Tells once how it is to play without energy.</summary>
[Asset("liteModeEntryPopup")]
internal sealed class LiteModeEntryLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Play on!");
        panel.Hero("lightStep");
        panel.Text("Here are some light steps. Each bridge brings a little, and your energy comes back meanwhile.", Look.Body);
        popup.actionButton = panel.MainButton("Let's go!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
