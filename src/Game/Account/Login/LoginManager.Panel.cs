using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The login panel, in which the player chooses an account.</summary>
public sealed partial class LoginManager
{
    private const string LOGIN_POPUP = "loginPopup";

    /// <summary>Remember who plays as a guest on this device, and whose invitation was answered last.</summary>
    private const string IS_GUEST = "PlaysAsGuest", ANSWERED = "AnsweredInvitation";

    private LoginPanel? wiredPanel;

    /// <summary>A friend's invitation, until the player has answered it.</summary>
    private LoginPopup? invitation;
    private string inviting = "";

    /// <summary>Shows the reward for connecting Facebook on its button.</summary>
    public Task RenderFacebookRewardTooltip(IReadOnlyList<Dictionary<string, object?>> images) =>
        activeLoginPanel.RenderFacebookTooltip(images);

    private async Task RenderLogin(IInviteManager inviteManager)
    {
        OtherPlayerInfo? invitingUserInfo = inviteManager.DisplayModifiedLoginFlow ? inviteManager.GetInvitingPlayerData : null;

        if (invitingUserInfo != null && invitingUserInfo.Id != Host.Preferences.GetText(ANSWERED) && await popups.FindAsync(LOGIN_POPUP) is LoginPopup loginPopup)
        {
            (invitation, inviting) = (loginPopup, invitingUserInfo.Id ?? "");
            activeLoginPanel = loginPopup.GetLoginPanel();
            ReportInviteAnswers(invitingUserInfo, inviteManager);
            loginPopup.Render(invitingUserInfo);
            popups.Open(loginPopup).Forget("Opening the friend's invitation");
            inviteManager.SendEvent("friend_invited_you_popup_opened", "", invitingUserInfo.Id);
        }
        else if (!isFacebookAvailable && !platform.AppleSignIn.IsSupported)
        {
            // With a single way to log in, the panel isn't needed.
            ReportButtons();
            ChooseGuest();
            return;
        }

        ActivateLoginPanel();
    }

    /// <summary>Shows the panel with working buttons, also after a sign-in that has failed.</summary>
    private void ActivateLoginPanel()
    {
        if (wiredPanel != activeLoginPanel)
            Wire(activeLoginPanel);

        loaderLine.Hide();
        activeLoginPanel.Render(isFacebookAvailable, true, platform.AppleSignIn.IsSupported, false);
        ReportButtons();
    }

    private void ReportButtons()
    {
        string shownButtons = isFacebookAvailable ? "fb guest " : "guest ";
        SendEvent(EVENT_RENDER_LOGIN, message: shownButtons);
        OnRenderLogin?.Invoke(shownButtons);
    }

    /// <summary>Lets the player go on. They are logged in already.</summary>
    private void ChooseGuest()
    {
        OnGuestButtonClicked?.Invoke();
        SendEvent(EVENT_GUEST_CLICKED);
        Choose(LoginProvider.Guest);
    }

    private void OnPlayClicked()
    {
        OnPlayButtonClicked?.Invoke();
        Choose(LoginProvider.Apple);
    }

    private void Choose(LoginProvider provider)
    {
        loaderLine.Show();

        // Any choice answers the invitation. A player who returns to the login gets the usual panel.
        if (invitation != null)
            Host.Preferences.SetText(ANSWERED, inviting);
        invitation?.Close();
        (invitation, activeLoginPanel) = (null, login);
        OnPlayerLogin?.Invoke(provider);
        choice.TrySetResult();
    }

    private void Wire(LoginPanel panel)
    {
        wiredPanel = panel;
        panel.OnGuestClick.Add(ChooseGuest);
        panel.OnGuestClick.Add(() => Host.Preferences.SetInt(IS_GUEST, 1));

        // Guests are asked once more whether they don't want an account, but not at each start.
        panel.AfterOpenFacebookPopupDelay.Add(() =>
        {
            if (Host.Preferences.GetInt(IS_GUEST) == 1)
                panel.GuestSecondButton.Click();
        });
        panel.OnPlayClick.Add(OnPlayClicked);
        panel.OnFacebookClick.Add(() => OnFacebookClicked().Forget("Logging in with Facebook"));
        panel.OnAppleClick.Add(() => OnAppleClicked().Forget("Logging in with Apple"));
    }

    private void ReportInviteAnswers(OtherPlayerInfo friend, IInviteManager inviteManager)
    {
        activeLoginPanel.OnAppleClick.Add(() => Report("play_on_apple"));
        activeLoginPanel.OnFacebookClick.Add(() => Report("play_on_facebook"));
        activeLoginPanel.OnGuestClick.Add(() => Report("play_on_guest"));
        activeLoginPanel.OnPlayClick.Add(() => Report("play_on_apple"));

        void Report(string action) => inviteManager.SendEvent("friend_invite_you_popup_closed", action, friend.Id);
    }
}
