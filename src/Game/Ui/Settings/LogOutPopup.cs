namespace Kestrane.Ombrix;

/// <summary>Asks whether to sign out, and offers a new passphrase before, because afterwards there is no other way back.</summary>
public sealed class LogOutPopup : AreYouSurePopup
{
    [SceneData] internal Button passphraseButton = null!;

    public readonly SceneEvent OnPassphraseClick = new();

    public override void Created()
    {
        base.Created();
        passphraseButton.OnClick.Add(OnPassphraseClick.Raise);
    }

    /// <param name="account">The name of the island's account; empty for a sign-in that isn't this game's own.</param>
    public void Render(string account, bool canChangePassphrase)
    {
        bodyTextHolder!.Render(account == ""
            ? "Your island stays as it is. Sign in again whenever you like."
            : $"This island belongs to {Label.Escape(account)}. Once you have signed out, that name and the passphrase are the only way back to it. "
                + $"Not sure of the passphrase? {(canChangePassphrase ? "Choose a new one first." : "Then stay.")}");
        passphraseButton.SceneObject.SetActive(canChangePassphrase);
    }
}
