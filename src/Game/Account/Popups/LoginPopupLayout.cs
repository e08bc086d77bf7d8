namespace Kestrane.Ombrix;

[Asset("loginPopup")]
internal sealed class LoginPopupLayout : PopupLayout<LoginPopup>
{
    private const float PICTURE_SIZE = 240f;

    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, LoginPopup popup)
    {
        panel.Ribbon("Come and play!");
        popup.avatar = panel.Image("fox").Sized(PICTURE_SIZE, PICTURE_SIZE);
        popup.friendName = panel.Text("", Look.Strong);
        panel.Text("is waiting for you on the islands.", Look.Body);
        popup.panel = panel.Add(new LoginPanelLayout());
    }
}
