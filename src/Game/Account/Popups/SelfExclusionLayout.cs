namespace Kestrane.Ombrix;

/// <summary>Can't be closed: a player who has excluded themselves can only quit.</summary>
[Asset("selfExclusionPopup")]
internal sealed class SelfExclusionLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Taking a break");
        panel.Hero("sleep");
        panel.Text("You have asked for a break from the game. Your island is safe until you are back.", Look.Body);
        panel.MainButton("Close the game", Look.Blue).OnClick.Add(popup.Host.App.Quit);
    }
}
