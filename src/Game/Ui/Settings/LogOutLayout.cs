namespace Kestrane.Ombrix;

[Asset("logoutPopup")]
internal sealed class LogOutLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Log out?");
        panel.Hero("door");
        panel.Text("Your island stays as it is. Log in again whenever you like.", Look.Body);
        popup.confirmButton = panel.MainButton("Log out", Look.Orange);
        popup.cancelButton = panel.SmallButton("Stay", Look.Grey);
    }
}
