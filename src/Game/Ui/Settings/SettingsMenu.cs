namespace Kestrane.Ombrix;

/// <summary>The settings popup. Its buttons are told apart by their ids.</summary>
public sealed class SettingsMenu : ButtonHolder
{
    [SceneData] internal Component vibrationSwitch = null!, reminderSwitch = null!, consentButton = null!, liteModeButton = null!;
    [SceneData] internal Component logOutButton = null!, passphraseButton = null!, withdrawButton = null!;
    [SceneData] internal Component facebookLike = null!, instagramLike = null!;
    [SceneData] internal Slider volume = null!;
    [SceneData] internal Label playerId = null!;

    /// <summary>Sets what stays the same for the whole run.</summary>
    public void Init(string playerId, bool canRemind, bool hasConsentSettings, bool canWithdraw, bool hasFacebookPage, bool hasInstagramPage)
    {
        this.playerId.Text = $"Player {playerId}";
        reminderSwitch.SceneObject.SetActive(canRemind);
        consentButton.SceneObject.SetActive(hasConsentSettings);
        withdrawButton.SceneObject.SetActive(canWithdraw);
        facebookLike.SceneObject.SetActive(hasFacebookPage);
        instagramLike.SceneObject.SetActive(hasInstagramPage);
    }

    /// <summary>Updates what may have changed since the popup was last open.</summary>
    public void RefreshState(bool liteModeAllowed, bool logOutAllowed, bool canChangePassphrase, bool canVibrate)
    {
        vibrationSwitch.SceneObject.SetActive(canVibrate);
        liteModeButton.SceneObject.SetActive(liteModeAllowed);
        logOutButton.SceneObject.SetActive(logOutAllowed);
        passphraseButton.SceneObject.SetActive(canChangePassphrase);
    }
}
