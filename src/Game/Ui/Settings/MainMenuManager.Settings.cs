using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The settings popup. Each switch has stored its new state before its event arrives here.</summary>
public sealed partial class MainMenuManager
{
    private const string SETTINGS_POPUP_ID = "settingsPopup";
    private const string ARE_YOU_SURE_POPUP_ID = "areYouSurePopup";
    private const string LOG_OUT_POPUP_ID = "logoutPopup";
    private const string GENERAL_NOTIFICATION = "GeneralNotification";
    private const string SOCIAL_NOTIFICATION = "AttackStealNotification";
    private const string SHOULD_SHOW_WITHDRAW_BUTTON_KEY = "shouldShowWithdraw";
    private const string SOCIAL_PAGES_KEY = "social_pages";
    private const float SECONDS_BEFORE_DELETION_FORM = 1.5f, GRACE_SECONDS = 0.5f;

    private SettingsMenu? settingsMenu;

    /// <summary>Tells the support team which player has written.</summary>
    private (string Key, string Value) PlayerIdField => (NoBrowserLayout.PLAYER_FIELD, player.GetPlayFabId());

    private async Task OpenSettings()
    {
        PopUp popup = await router.popUps.FindOrThrow<PopUp>(SETTINGS_POPUP_ID);
        if (settingsMenu == null)
        {
            settingsMenu = popup.SceneObject.Get<SettingsMenu>()!;
            settingsMenu.Init(
                player.GetPlayFabId(), notifications.CanRemind, consentsManager.HasSettings,
                client.GetSessionVarValue(SHOULD_SHOW_WITHDRAW_BUTTON_KEY), FindSocialPage("Facebook") != null, FindSocialPage("Instagram") != null);
            Dictionary<string, Action<int>> settings = ListSettings();
            foreach (BaseButton button in settingsMenu.myButtons.Where(button => !settings.ContainsKey(button.id)))
                host.Report($"The settings' button {button.id} does nothing");
            settingsMenu.OnBaseButtonClick.Add((id, state) => settings.GetValueOrDefault(id)?.Invoke(state));
            settingsMenu.volume.Value = soundManager.Volume;
            settingsMenu.volume.OnChange.Add(volume => soundManager.Volume = volume);
        }

        OnSettingsOpened.Raise();
        settingsMenu.RefreshState(
            liteModeManager.CanJoinLiteMode(), player.IsLogOutAvailable(), loginManager.HasOwnAccount, vibration.IsSupported);
        popup.OnceClosed(host.Preferences.Save);
        await router.popUps.Open(popup);
        SendEvent("Setting_button_opened");
    }

    /// <summary>What each button of the popup does, by its id. Switches bring their new state: 1 is on.</summary>
    private Dictionary<string, Action<int>> ListSettings() => new()
    {
        [SoundManager.MUSIC] = state =>
        {
            SendEvent("Music_changed", state);
            soundManager.SetOn(SoundManager.MUSIC, state == 1);
        },
        [SoundManager.FX] = state =>
        {
            SendEvent("Sound_changed", state);
            soundManager.SetOn(SoundManager.FX, state == 1);
        },
        [GameVibration.VIBRATION_PREF_KEY] = state =>
        {
            SendEvent("Vibration_changed", state);
            vibration.IsEnabled = state == 1;
        },
        [FullScreen.PREF_KEY] = state => host.App.IsFullScreen = state == 1,
        [GENERAL_NOTIFICATION] = state =>
        {
            SendEvent("Notification_General_changed", state);
            UpdateNotifications(state == 1);
        },
        [SOCIAL_NOTIFICATION] = state =>
        {
            SendEvent("Notification_AttackSteal_changed", state);
            UpdateNotifications(state == 1);
        },
        ["LiteMode"] = _ => LiteModeClicked(),
        ["Facebook"] = _ =>
        {
            SendEvent("FB_link_clicked");
            OpenSocialPage("Facebook");
        },
        ["Instagram"] = _ =>
        {
            SendEvent("IG_link_clicked");
            OpenSocialPage("Instagram");
        },
        ["ads_consent"] = _ => consentsManager.ConsentUpdateRequested(),
        ["ads_usercentric_consent"] = _ => consentsManager.ConsentUpdateRequested(),
        ["LogOut"] = _ => LogOut().Forget("Logging out"),
        ["Passphrase"] = _ => loginManager.ChangePassphrase().Forget("Changing the passphrase"),
        ["DeleteAccount"] = _ => DeleteAccount().Forget("Asking whether to delete the account"),
        ["ContactUs"] = _ =>
        {
            SendEvent("Contact_us_clicked");
            OpenPage("support", PlayerIdField);
        },
        ["WithdrawFromPurchase"] = _ =>
        {
            SendEvent("WithdrawFromPurchase_clicked");
            OpenPage("withdrawal", ("ticket_form_id", "15793297736349"), ("tf_15793161038109", "withdraw_from_purchase"), PlayerIdField);
        },
        ["ResponsibleGaming"] = _ => ShowHowToPlaySafely().Forget("Showing how to play safely"),
        ["PrivacyPolicy"] = _ => OpenPage("privacy"),
        ["TermsAndCondition"] = _ => OpenPage("terms"),
    };

    private void UpdateNotifications(bool isOn)
    {
        player.UpdateSettings(IsOff(GENERAL_NOTIFICATION), IsOff(SOCIAL_NOTIFICATION));
        OnNotificationSwitched.Raise(isOn);
    }

    private bool IsOff(string notification) => host.Preferences.GetInt(notification, 1) == 0;

    private void LiteModeClicked()
    {
        SendEvent("LiteMode_clicked");
        router.mainMenu.MenuTrigger();
        router.popUps.Close(SETTINGS_POPUP_ID);
        liteModeManager.EnterLiteMode().Forget("Playing on without energy");
    }

    private async Task DeleteAccount()
    {
        if (!await (await router.popUps.FindOrThrow<AreYouSurePopup>(ARE_YOU_SURE_POPUP_ID)).Ask(router.popUps))
            return;

        await router.popUps.TryWithLoader(() => host.Clock.Delay(SECONDS_BEFORE_DELETION_FORM));
        if (await WaitFor(client.GetDeletionPass(), "Opening the page for deletions") is not { } pass)
            return;

        ShowPage("deletion", pass, ("ticket_form_id", "15793368566557"), ("tf_15793207925021", "account_deletion"), PlayerIdField);
        SendEvent("delete_account");
    }

    private async Task LogOut()
    {
        LogOutPopup popup = await router.popUps.FindOrThrow<LogOutPopup>(LOG_OUT_POPUP_ID);
        popup.Render(await client.GetAccountName(), loginManager.HasOwnAccount);
        popup.WhileOpen(popup.OnPassphraseClick, () => loginManager.ChangePassphrase().Forget("Changing the passphrase before signing out"));
        if (!await popup.Ask(router.popUps))
            return;

        await router.popUps.Open(LOADING_POPUP_ID);
        try
        {
            SendEvent("log_out_clicked");
            await EventsManager.Instance.SendBatchedEventsNow();
            await loginManager.SignOut();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Log out failed", failure);
            router.popUps.Close(LOADING_POPUP_ID);
            return;
        }

        OnLoggedOut.Raise();
    }

    private async Task ShowHowToPlaySafely()
    {
        if (await WaitFor(client.GetBreakPass(), "Opening the page for breaks") is { } pass)
            ShowPage("responsible_gaming", pass, ("id", "se_start"), ("game_id", "66"), ("user_id", player.GetNakamaId() ?? ""));
    }

    /// <summary>A call takes ten seconds to fail. Without the loading popup, the player would hear of that in the midst of a turn.</summary>
    private Task<string?> WaitFor(Task<string> pass, string doing) =>
        router.popUps.AnswerOrTell(router.popUps.WithLoader(pass, GRACE_SECONDS), doing);

    private void OpenPage(string page, params (string Key, string Value)[] fields) => ShowPage(page, "", fields);

    private void OpenSocialPage(string network)
    {
        if (FindSocialPage(network) is { } page)
            links.ShowPage(page, router.popUps).Forget("Showing the game's page in a social network");
    }

    /// <summary>Null when the server's settings have no such page.</summary>
    private Uri? FindSocialPage(string network) =>
        titleData.GetDeserializedValue<Dictionary<string, string>>(SOCIAL_PAGES_KEY)?.GetValueOrDefault(network) is { } address
            && Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is "http" or "https" ? page : null;

    /// <summary>
    /// Opens a page of the server in the browser. Other users of the computer can read the address, so it holds nothing that counts without an
    /// answer in this game (see <see cref="PageQuestions"/>).
    /// </summary>
    private void ShowPage(string page, string fragment, params (string Key, string Value)[] fields)
    {
        string query = string.Join('&', fields.Select(field => $"{field.Key}={Uri.EscapeDataString(field.Value)}"));
        var address = new UriBuilder(new Uri(client.Address, $"pages/{page}.html")) { Query = query, Fragment = fragment };
        links.ShowPage(address.Uri, router.popUps).Forget("Showing a page");
    }
}
