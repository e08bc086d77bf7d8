/*
 * Builds the welcome popup, which has no close button and ignores the back button, so that the
 * player has to confirm it. Its text is empty until popup.text is set.
 */
namespace Kestrane.Ombrix;

[Asset("privacyPolicyPopup")]
internal sealed class PrivacyPolicyLayout : PopupLayout<DynamicPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, DynamicPopup popup)
    {
        popup.ignoreBackButton = true;
        popup.popupVersion = "2";
        panel.Ribbon("Welcome!");
        panel.Hero("handshake");
        popup.text = panel.Text("", Look.Body);
        popup.confirmButton = panel.MainButton("Sounds good", Look.Green);
    }
}
