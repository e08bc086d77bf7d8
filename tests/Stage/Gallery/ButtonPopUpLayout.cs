using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>What popups with a button of their own look like; each feature has its words and pictures.</summary>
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
