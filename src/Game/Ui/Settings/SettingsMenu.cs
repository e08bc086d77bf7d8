namespace Kestrane.Ombrix;

/// <summary>What the player can choose about the game. Its buttons tell by their ids what they are for.</summary>
public sealed class SettingsMenu : ButtonHolder
{
    [SceneData] internal Component vibrationSwitch = null!, reminderSwitch = null!, consentButton = null!, liteModeButton = null!, logOutButton = null!, passphraseButton = null!, withdrawButton = null!;
    [SceneData] internal Component facebookLike = null!, instagramLike = null!;
    [SceneData] internal Slider volume = null!;
    [SceneData] internal Label playerId = null!;

    /// <summary>What holds for as long as the game runs.</summary>
    public void Init(string playerId, bool canRemind, bool hasConsentSettings, bool canWithdraw, bool hasFacebookPage, bool hasInstagramPage)
    {
        this.playerId.Text = $"Player {playerId}";
        reminderSwitch.SceneObject.SetActive(canRemind);
        consentButton.SceneObject.SetActive(hasConsentSettings);
        withdrawButton.SceneObject.SetActive(canWithdraw);
        facebookLike.SceneObject.SetActive(hasFacebookPage);
        instagramLike.SceneObject.SetActive(hasInstagramPage);
    }

    /// <summary>What may have changed since it was last seen.</summary>
    public void RefreshState(bool liteModeAllowed, bool logOutAllowed, bool canChangePassphrase, bool canVibrate)
    {
        vibrationSwitch.SceneObject.SetActive(canVibrate);
        liteModeButton.SceneObject.SetActive(liteModeAllowed);
        logOutButton.SceneObject.SetActive(logOutAllowed);
        passphraseButton.SceneObject.SetActive(canChangePassphrase);
    }
}
