namespace Kestrane.Ombrix;

[Asset("logoutPopup")]
internal sealed class LogOutLayout : PopupLayout<AreYouSurePopup>
{
    protected override void Build(Rect panel, AreYouSurePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Sign out?");
        panel.Hero("door");
        panel.Text("Your island stays as it is. Sign in again whenever you like.", Look.Body);
        popup.confirmButton = panel.MainButton("Sign out", Look.Orange);
        popup.cancelButton = panel.SmallButton("Stay", Look.Grey);
    }
}
