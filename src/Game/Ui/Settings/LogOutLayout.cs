namespace Kestrane.Ombrix;

[Asset("logoutPopup")]
internal sealed class LogOutLayout : PopupLayout<LogOutPopup>
{
    protected override void Build(Rect panel, LogOutPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Sign out?");
        panel.Hero("door");
        popup.bodyTextHolder = panel.Words();
        popup.passphraseButton = panel.SmallButton("New passphrase", Look.Blue, width: 400f);
        popup.confirmButton = panel.MainButton("Sign out", Look.Orange);
        popup.cancelButton = panel.SmallButton("Stay", Look.Grey);
    }
}
