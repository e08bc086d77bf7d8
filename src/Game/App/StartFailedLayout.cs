namespace Kestrane.Ombrix;

/// <summary>Says that the game couldn't start. Closing it tries again.</summary>
[Asset("startFailedPopup")]
internal sealed class StartFailedLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Something went wrong");
        panel.Hero("tools");
        popup.bodyTextHolder = panel.Words("The islands didn't answer as they should. Another try often helps.");
        popup.actionButton = panel.MainButton("Try again", Look.Orange);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
