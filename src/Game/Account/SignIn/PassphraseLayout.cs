namespace Kestrane.Ombrix;

[Asset(ID)]
internal sealed class PassphraseLayout : PopupLayout<AccountPopup>
{
    public const string ID = "passphrasePopup";

    protected override void Build(Rect panel, AccountPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("New passphrase");
        popup.message = panel.Text("Your other devices will ask for it.", Look.Body);
        popup.passphraseInput = panel.AccountField("Passphrase");
        popup.passphraseInput.IsSecret = true;
        popup.enterButton = panel.MainButton("Save", Look.Green);
    }
}
