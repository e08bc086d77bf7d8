/*
 * Builds the popup that AutoPlayManager looks up by the id in the attribute.
 */
namespace Kestrane.Ombrix;

/// <summary>Explains auto-play when the player can earn it from now on.</summary>
[Asset("autoPlayIntroPopup")]
internal sealed class AutoPlayIntroLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        popup.beforeOpenDelay = Gestures.MOMENT_TO_LOOK;
        panel.Ribbon("Auto-play");
        panel.Hero("rocket");
        panel.Text("Fill the bar with perfect bridges. Then your builder goes on without you for a while, and never misses.", Look.Body);
        popup.actionButton = panel.MainButton("Let's go!", Look.Green);
        // Closing is all that the button does; auto-play still has to be earned and then switched
        // on at the bar.
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
