using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A popup with its own button. Each feature sets its texts and pictures.</summary>
[Asset("buttonPopUp")]
internal sealed class ButtonPopUpLayout : PopupLayout<ButtonPopUp>
{
    protected override void Build(Rect panel, ButtonPopUp popup)
    {
        panel.Ribbon("A game for you!");
        panel.Hero("target");
        panel.Text("Three tries, and the prizes are yours.", Look.Body);
        popup.button = panel.MainButton("Play", Look.Orange).Breathes();
    }
}
