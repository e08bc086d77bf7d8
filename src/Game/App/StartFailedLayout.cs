namespace Kestrane.Ombrix;

/// <summary>The game couldn't start. Closing it tries again.</summary>
[Asset("startFailedPopup")]
internal sealed class StartFailedLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Something went wrong");
        panel.Hero("tools");
        Label text = panel.Text("The islands didn't answer as they should. Another try often helps.", Look.Body);
        popup.bodyTextHolder = text.With<TextHolder>();
        popup.bodyTextHolder.textEl = text;
        popup.actionButton = panel.MainButton("Try again", Look.Orange);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
