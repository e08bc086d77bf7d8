using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The checks between the login and the game. Only a ban, an outdated version and the player's age stop a player here.</summary>
public sealed partial class LoginManager
{
    private const string PRIVACY_POLICY_POPUP_ID = "privacyPolicyPopup";
    private const string SELF_EXCLUSION_POPUP_ID = "selfExclusionPopup";
    private const string AGE_POPUP_ID = "agePopup";
    private const string AGE_FAILED_POPUP_ID = "ageFailPopup";
    private const string SHOULD_SHOW_AGE_GATE_KEY = "shouldShowAgeGate";
    private const string PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY = "privacy_policy_accepted";
    private const string UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY = "updated_privacy_policy_accepted_2";
    private const int MIN_AGE_ALLOWED = 18;
    private const int UNKNOWN_AGE = -1;

    /// <summary>The player is too young, so signing in has to lead to another account than the current one.</summary>
    private bool needsOtherAccount;

    private bool IsPrivacyPolicyAccepted => Host.Preferences.GetInt(PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY) == 1;
    private bool IsUpdatedPrivacyPolicyAccepted => Host.Preferences.GetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY) == 1;

    /// <summary>Asks until the player has accepted the current privacy policy. Runs beside the login.</summary>
    private async Task PrivacyPolicyCheck()
    {
        if (IsPrivacyPolicyAccepted && IsUpdatedPrivacyPolicyAccepted)
            return;

        if (await popups.FindAsync(PRIVACY_POLICY_POPUP_ID) is not DynamicPopup popup)
            return;

        popup.OnConfirmClicked += OnPrivacyPolicyPopupConfirmClicked;
        popup.OnCancelClicked += OnPrivacyPolicyPopupCancelClicked;
        popup.OnRedirect.Add(OpenPage);
        string policy = new Uri(client.Address, "pages/privacy.html").AbsoluteUri;
        string text = IsPrivacyPolicyAccepted ? updatedPrivacyPolicyText : privacyPolicyText;
        popup.Render(false, $"{text} <link=\"{policy}\"><u>Read all of it</u></link>");
        SendEvent(PRIVACY_POLICY_POPUP_OPENED);

        try
        {
            await popups.OpenAndBlockUntilDeactivated(popup);
        }
        finally
        {
            popup.OnConfirmClicked -= OnPrivacyPolicyPopupConfirmClicked;
            popup.OnCancelClicked -= OnPrivacyPolicyPopupCancelClicked;
            popup.OnRedirect.Remove(OpenPage);
        }
    }

    private void OnPrivacyPolicyPopupConfirmClicked(string popupVersion)
    {
        Host.Preferences.SetInt(PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY, 1);
        Host.Preferences.SetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY, 1);
        Host.Preferences.Save();
        SendEvent(EVENT_PRIVACY_POLICY_ACCEPTED, newVersion: popupVersion);
        SendEvent(PRIVACY_POLICY_POPUP_CLICKED, action: "accept");
    }

    private void OnPrivacyPolicyPopupCancelClicked(string _) => SendEvent(PRIVACY_POLICY_POPUP_CLICKED, action: "closed");

    private async Task CheckSelfExclusion(SelfExclusionService service, INotificationManager notificationManager)
    {
        SelfExclusionState state = await service.GetSelfExclusionState();
        notificationManager.UpdateInGameNotificationsOnSelfExclusion(state.IsBanned);
        if (!state.IsBanned)
            return;

        loaderLine.Hide();
        await popups.Open(SELF_EXCLUSION_POPUP_ID);
        await Never();
    }

    /// <summary>Players under 18 are sent back to the login, where another account can be used.</summary>
    /// <param name="checkSelfExclusion">The other account's player may have excluded themselves.</param>
    private async Task CheckForAgeGate(Func<Task> checkSelfExclusion)
    {
        loaderLine.Speed = 0f;

        while (client.GetSessionVarValue(SHOULD_SHOW_AGE_GATE_KEY) && !await IsOldEnough())
        {
            await AgeGateFailed();
            needsOtherAccount = true;
            choice = new TaskCompletionSource();
            ActivateLoginPanel();
            await choice.Task;
            await checkSelfExclusion();
        }

        loaderLine.Speed = 1f;
    }

    private async Task<bool> IsOldEnough()
    {
        if (player.Age != UNKNOWN_AGE)
            return player.Age >= MIN_AGE_ALLOWED;

        AgePopup popup = await popups.FindOrThrow<AgePopup>(AGE_POPUP_ID);
        popup.Render(false);
        await popups.OpenAndBlockUntilDeactivated(popup);
        await player.SetAge(popup.Value);
        return popup.Value >= MIN_AGE_ALLOWED;
    }

    private async Task AgeGateFailed()
    {
        AgeGateFailedPopup popup = await popups.FindOrThrow<AgeGateFailedPopup>(AGE_FAILED_POPUP_ID);
        popup.Init(player.GetPlayFabId());
        popup.Render(false);
        popup.redirectSupportButton.OnRedirect.Add(OpenPage);
        await popups.OpenAndBlockUntilDeactivated(popup);
        popup.redirectSupportButton.OnRedirect.Remove(OpenPage);
    }

    /// <summary>A relative address is a page of the server.</summary>
    private void OpenPage(string address) => platform.Links.ShowPage(new Uri(client.Address, address), popups).Forget("Showing a page");

    /// <summary>Blocks the login for good: only a restart of the game leads on from here.</summary>
    private Task Never() => Task.Delay(Timeout.InfiniteTimeSpan, Clock.Provider, UntilDestroyed);
}
