using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What stands between the login and the game. Only a ban, an old version and a player's age hold anybody back.</summary>
public sealed partial class LoginManager
{
    private const string PRIVACY_POLICY_ACCEPTED_KEY = "privacy_policy_accepted";
    private const string UPDATED_PRIVACY_POLICY_ACCEPTED_KEY = "updated_privacy_policy_accepted_2";
    private const int MIN_AGE_ALLOWED = 18;
    private const int UNKNOWN_AGE = -1;

    /// <summary>Asks until the policy was accepted in its present wording. Runs beside the login.</summary>
    private async Task PrivacyPolicyCheck()
    {
        bool isAccepted = Host.Preferences.GetInt(PRIVACY_POLICY_ACCEPTED_KEY) == 1;
        if (isAccepted && Host.Preferences.GetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_KEY) == 1)
            return;

        if (await popups.FindAsync("privacyPolicyPopup") is not DynamicPopup popup)
            return;

        popup.OnConfirmClicked += AcceptPrivacyPolicy;
        popup.OnCancelClicked += ClosePrivacyPolicy;
        popup.OnRedirect.Add(OpenPage);
        string policy = new Uri(client.Address, "pages/privacy.html").AbsoluteUri;
        popup.Render(false, $"{(isAccepted ? updatedPrivacyPolicyText : privacyPolicyText)} <link=\"{policy}\"><u>Read all of it</u></link>");
        SendEvent("privacy_policy_consent_popup_opened");

        try
        {
            await popups.OpenAndBlockUntilDeactivated(popup);
        }
        finally
        {
            popup.OnConfirmClicked -= AcceptPrivacyPolicy;
            popup.OnCancelClicked -= ClosePrivacyPolicy;
            popup.OnRedirect.Remove(OpenPage);
        }
    }

    private void AcceptPrivacyPolicy(string popupVersion)
    {
        Host.Preferences.SetInt(PRIVACY_POLICY_ACCEPTED_KEY, 1);
        Host.Preferences.SetInt(UPDATED_PRIVACY_POLICY_ACCEPTED_KEY, 1);
        Host.Preferences.Save();
        SendEvent("privacy_policy_accepted", newVersion: popupVersion);
        SendEvent("privacy_policy_consent_popup_clicked", action: "accept");
    }

    private void ClosePrivacyPolicy(string _) => SendEvent("privacy_policy_consent_popup_clicked", action: "closed");

    private async Task CheckSelfExclusion(SelfExclusionService service, INotificationManager notificationManager)
    {
        SelfExclusionState state = await service.GetSelfExclusionState();
        notificationManager.UpdateInGameNotificationsOnSelfExclusion(state.IsBanned);
        if (!state.IsBanned)
            return;

        loaderLine.Hide();
        await popups.Open("selfExclusionPopup");
        await Never();
    }

    /// <summary>Players under 18 come back to the login, where somebody older may go on.</summary>
    private async Task CheckForAgeGate()
    {
        loaderLine.Speed = 0f;

        while (client.GetSessionVarValue("shouldShowAgeGate") && !await IsOldEnough())
        {
            await ShowAgeFailed();
            choice = new TaskCompletionSource();
            ActivateLoginPanel();
            await choice.Task;
        }

        loaderLine.Speed = 1f;
    }

    private async Task<bool> IsOldEnough()
    {
        if (player.Age != UNKNOWN_AGE)
            return player.Age >= MIN_AGE_ALLOWED;

        var popup = (AgePopup)(await popups.FindAsync("agePopup"))!;
        popup.Render(false);
        await popups.OpenAndBlockUntilDeactivated(popup);
        await player.SetAge(popup.Value);
        return popup.Value >= MIN_AGE_ALLOWED;
    }

    private async Task ShowAgeFailed()
    {
        var popup = (AgeGateFailedPopup)(await popups.FindAsync("ageFailPopup"))!;
        popup.Init(player.GetPlayFabId());
        popup.Render(false);
        popup.redirectSupportButton.OnRedirect.Add(OpenPage);
        await popups.OpenAndBlockUntilDeactivated(popup);
        popup.redirectSupportButton.OnRedirect.Remove(OpenPage);
    }

    /// <summary>An address without a host is a page of the server.</summary>
    private void OpenPage(string address) => platform.Links.ShowPage(new Uri(client.Address, address), popups).Forget("Showing a page");

    /// <summary>By design nothing but a new start of the game leads on from here.</summary>
    private Task Never() => Task.Delay(Timeout.InfiniteTimeSpan, Clock.Provider, UntilDestroyed);
}
