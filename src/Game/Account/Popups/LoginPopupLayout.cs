/*
 * Shows a friend's portrait and name above the controls for signing in, which come from
 * LoginPanelLayout. The portrait and the name are handed to LoginPopup.
 */
namespace Kestrane.Ombrix;

[Asset("loginPopup")]
internal sealed class LoginPopupLayout : PopupLayout<LoginPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, LoginPopup popup)
    {
        panel.Ribbon("Come and play!");
        popup.avatarCard = panel.Portrait();
        popup.friendName = panel.PortraitName();
        panel.Text("is waiting for you!", Look.Body);
        popup.panel = panel.Add(new LoginPanelLayout(Look.Body));
    }
}
