namespace Kestrane.Ombrix;

/// <summary>Opens on top of the popup from which the player has connected Facebook.</summary>
[Asset("facebookSwitchPopup")]
internal sealed class FacebookSwitchLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Change islands?");
        panel.Hero("island");
        panel.Text("This account has an island of its own. Do you want to continue there?", Look.Body);
        popup.confirmButton = panel.MainButton("Go there", Look.Orange);
        popup.cancelButton = panel.SmallButton("Stay here", Look.Grey, width: 360f);
    }
}
