/*
 * Puts popups between the login and the game for the privacy policy, self-exclusion and a minimum
 * age. Acceptance of the policy is kept in the device's preferences, while the age belongs to the
 * player and a session variable decides whether it matters. The age gate ties the login together:
 * it sends a player who is too young back to LoginChoice, runs the caller's self-exclusion check
 * on the outcome, and then judges the age again.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The checks between the login and the game. Only a ban, an outdated version and the player's age stop a player here.</summary>
internal sealed class LoginGates(LoginManager login, LoginReports reports, LoginChoice choice, Client client, Player player)
{
    private const string PRIVACY_POLICY_POPUP_ID = "privacyPolicyPopup";
    private const string SELF_EXCLUSION_POPUP_ID = "selfExclusionPopup";
    private const string AGE_POPUP_ID = "agePopup";
    private const string AGE_FAILED_POPUP_ID = "ageFailPopup";
    private const string SHOULD_SHOW_AGE_GATE_KEY = "shouldShowAgeGate";
    private const string PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY = "privacy_policy_accepted";
    private const string UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY = "updated_privacy_policy_accepted_2";
    private const int MIN_AGE_ALLOWED = 18;
    /// <summary>
    /// Only this value makes IsOldEnough ask. An age of 0 counts as known and fails the gate.
    /// </summary>
    private const int UNKNOWN_AGE = -1;

    private bool IsPrivacyPolicyAccepted => login.Host.Preferences.GetInt(PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY) == 1;
    private bool IsUpdatedPrivacyPolicyAccepted => login.Host.Preferences.GetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY) == 1;

    /// <summary>Asks until the player has accepted the current privacy policy. Runs beside the login.</summary>
    public async Task PrivacyPolicyCheck()
    {
        // Both flags have to be 1. A player who has accepted only the first policy is asked again,
        // with the text about the update.
        if (IsPrivacyPolicyAccepted && IsUpdatedPrivacyPolicyAccepted)
            return;

        if (await login.popups.FindAsync(PRIVACY_POLICY_POPUP_ID) is not DynamicPopup popup)
            return;

        popup.OnConfirmClicked += OnPrivacyPolicyPopupConfirmClicked;
        popup.OnCancelClicked += OnPrivacyPolicyPopupCancelClicked;
        popup.OnRedirect.Add(login.OpenPage);
        string policy = new Uri(client.Address, "pages/privacy.html").AbsoluteUri;
        string text = IsPrivacyPolicyAccepted ? login.updatedPrivacyPolicyText : login.privacyPolicyText;
        popup.Render(false, $"{text} <link=\"{policy}\"><u>Read all of it</u></link>");
        reports.Send(LoginReports.PRIVACY_POLICY_POPUP_OPENED);

        // The handlers are removed even if the wait throws. Left in place, they would answer and
        // report twice if the same popup were shown again.
        try
        {
            await login.popups.OpenAndBlockUntilDeactivated(popup);
        }
        finally
        {
            popup.OnConfirmClicked -= OnPrivacyPolicyPopupConfirmClicked;
            popup.OnCancelClicked -= OnPrivacyPolicyPopupCancelClicked;
            popup.OnRedirect.Remove(login.OpenPage);
        }
    }

    private void OnPrivacyPolicyPopupConfirmClicked(string popupVersion)
    {
        // One confirmation sets both flags, so a newcomer who accepts the first text isn't asked
        // about the update as well.
        login.Host.Preferences.SetInt(PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY, 1);
        login.Host.Preferences.SetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_PLAYER_PREFS_KEY, 1);
        login.Host.Preferences.Save();
        reports.Send(LoginReports.EVENT_PRIVACY_POLICY_ACCEPTED, newVersion: popupVersion);
        reports.Send(LoginReports.PRIVACY_POLICY_POPUP_CLICKED, action: "accept");
    }

    /// <summary>
    /// Stores nothing, so the next check asks again.
    /// </summary>
    private void OnPrivacyPolicyPopupCancelClicked(string _) => reports.Send(LoginReports.PRIVACY_POLICY_POPUP_CLICKED, action: "closed");

    public async Task CheckSelfExclusion(SelfExclusionService service, INotificationManager notificationManager)
    {
        SelfExclusionState state = await service.GetSelfExclusionState();
        // Comes before the early return, because the notifications need the state of players who
        // aren't excluded too.
        notificationManager.UpdateInGameNotificationsOnSelfExclusion(state.IsBanned);
        if (!state.IsBanned)
            return;

        login.loaderLine.Hide();
        await login.popups.Open(SELF_EXCLUSION_POPUP_ID);
        // Holds back the caller, whatever becomes of the popup.
        await login.Never();
    }

    /// <summary>Players under 18 are sent back to the login, where another account can be used.</summary>
    /// <param name="checkSelfExclusion">The other account's player may have excluded themselves.</param>
    public async Task CheckForAgeGate(Func<Task> checkSelfExclusion)
    {
        login.loaderLine.Speed = 0f;

        // The session variable is tested first, so nobody is asked for an age where the gate is
        // off. Both conditions are read anew after each login: a player of 16 fails and chooses
        // another account, and if that one's age is 30, the loop ends.
        while (client.GetSessionVarValue(SHOULD_SHOW_AGE_GATE_KEY) && !await IsOldEnough())
        {
            await AgeGateFailed();
            await choice.AskForOtherAccount();
            await checkSelfExclusion();
        }

        login.loaderLine.Speed = 1f;
    }

    private async Task<bool> IsOldEnough()
    {
        if (player.Age != UNKNOWN_AGE)
            return player.Age >= MIN_AGE_ALLOWED;

        AgePopup popup = await login.popups.FindOrThrow<AgePopup>(AGE_POPUP_ID);
        popup.Render(false);
        await login.popups.OpenAndBlockUntilDeactivated(popup);
        // The age is handed over before it is judged, so one that is too low is recorded as well.
        await player.SetAge(popup.Value);
        return popup.Value >= MIN_AGE_ALLOWED;
    }

    private async Task AgeGateFailed()
    {
        AgeGateFailedPopup popup = await login.popups.FindOrThrow<AgeGateFailedPopup>(AGE_FAILED_POPUP_ID);
        popup.Init(player.GetPlayFabId());

        // The login that follows leads to the same page.
        login.supportRedirectButton.parameters = popup.redirectSupportButton.parameters;
        popup.Render(false);
        // Added and removed for each showing, since the loop in CheckForAgeGate can come here
        // several times and one click should open one page.
        popup.redirectSupportButton.OnRedirect.Add(login.OpenPage);
        await login.popups.OpenAndBlockUntilDeactivated(popup);
        popup.redirectSupportButton.OnRedirect.Remove(login.OpenPage);
    }
}
