/*
 * Builds the form for signing in or joining. AccountPopup.Created connects the controls, so Build
 * has to assign them first.
 */
namespace Kestrane.Ombrix;

/// <summary>Opens on top of the popup from which the player signs in.</summary>
[Asset(ID)]
internal sealed class AccountLayout : PopupLayout<AccountPopup>
{
    public const string ID = "accountPopup";

    protected override void Build(Rect panel, AccountPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Your account");
        // AccountPopup remembers this text and restores it at each opening, after Say may have
        // replaced it with a mistake.
        popup.message = panel.Text("With a name and a passphrase you find your island again on every device.", Look.Body);
        popup.nameInput = panel.AccountField("Name");
        popup.passphraseInput = panel.AccountField("Passphrase");
        popup.passphraseInput.IsSecret = true;
        popup.enterButton = panel.MainButton("Sign in", Look.Green);
        popup.joinButton = panel.SmallButton("I'm new here", Look.Blue, width: 400f);
    }
}
