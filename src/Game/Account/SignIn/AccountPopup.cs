namespace Kestrane.Ombrix;

/// <summary>Takes a name and a passphrase, or only a new passphrase, and says what is wrong with them.</summary>
public sealed class AccountPopup : PopUp
{
    /// <summary>Null when the player only changes the passphrase. So is <see cref="joinButton"/>, which makes a new account.</summary>
    [SceneData] internal InputField? nameInput;
    [SceneData] internal Button? joinButton;
    [SceneData] internal InputField passphraseInput = null!;
    [SceneData] internal Button enterButton = null!;
    [SceneData] internal Label message = null!;

    public readonly SceneEvent OnEnterClick = new(), OnJoinClick = new();

    private string firstMessage = "";

    public string PlayerName => nameInput?.Text.Trim() ?? "";
    public string Passphrase => passphraseInput.Text;

    public override void Created()
    {
        base.Created();
        firstMessage = message.Text;
        enterButton.OnClick.Add(OnEnterClick.Raise);
        joinButton?.OnClick.Add(OnJoinClick.Raise);
        nameInput?.OnEnter.Add(passphraseInput.Focus);
        nameInput?.OnTab.Add(passphraseInput.Focus);
        passphraseInput.OnTab.Add(() => nameInput?.Focus());
        passphraseInput.OnEnter.Add(enterButton.Click);
    }

    public override void Enabled()
    {
        base.Enabled();
        message.Text = firstMessage;
        (nameInput ?? passphraseInput).Focus();
    }

    /// <summary>Clears the passphrase, so that the next user of the device doesn't find it here.</summary>
    public override void Disabled()
    {
        passphraseInput.Text = "";
        base.Disabled();
    }

    public void Say(string text) => message.Text = Label.Escape(text);

    /// <summary>Enables or disables the buttons, which are off during a request.</summary>
    public void SetUsable(bool isUsable)
    {
        foreach (Button? button in new[] { enterButton, joinButton, close })
            button?.IsInteractable = isUsable;
    }
}
