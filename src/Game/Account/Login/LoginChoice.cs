using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The login panel, in which the player chooses an account.</summary>
internal sealed class LoginChoice(
    LoginManager login, LoginReports reports, FacebookLogin facebook, AppleLogin apple, Player player, bool isAppleSupported)
{
    private const string LOGIN_POPUP = "loginPopup";

    /// <summary>Remember who plays as a guest on this device, and whose invitation was answered last.</summary>
    private const string IS_GUEST = "PlaysAsGuest", ANSWERED = "AnsweredInvitation";

    private LoginPanel? wiredPanel;
    private TaskCompletionSource choice = new();

    /// <summary>The player is too young, so signing in has to lead to another account than the current one.</summary>
    private bool needsOtherAccount;

    /// <summary>A friend's invitation, until the player has answered it.</summary>
    private LoginPopup? invitation;
    private string inviting = "";

    /// <summary>The panel that is shown, or comes next.</summary>
    public LoginPanel Panel { get; private set; } = login.login;

    /// <summary>Completes when the player has chosen.</summary>
    public Task Made => choice.Task;

    public async Task Offer(IInviteManager inviteManager)
    {
        OtherPlayerInfo? invitingUserInfo = inviteManager.DisplayModifiedLoginFlow ? inviteManager.GetInvitingPlayerData : null;

        if (invitingUserInfo != null && invitingUserInfo.Id != login.Host.Preferences.GetText(ANSWERED)
            && await login.popups.FindAsync(LOGIN_POPUP) is LoginPopup loginPopup)
        {
            (invitation, inviting) = (loginPopup, invitingUserInfo.Id ?? "");
            Panel = loginPopup.GetLoginPanel();
            ReportInviteAnswers(invitingUserInfo, inviteManager);
            loginPopup.Render(invitingUserInfo);
            login.popups.Open(loginPopup).Forget("Opening the friend's invitation");
            inviteManager.SendEvent("friend_invited_you_popup_opened", "", invitingUserInfo.Id);
        }
        else if (!facebook.IsAvailable && !isAppleSupported)
        {
            // With a single way to log in, the panel isn't needed.
            ReportButtons();
            ChooseGuest();
            return;
        }

        Activate();
    }

    /// <summary>Shows the panel while nobody is logged in. Whoever goes on as a guest has to be logged in afterwards.</summary>
    public Task AskBeforeLogin()
    {
        choice = new TaskCompletionSource();
        Activate();
        return choice.Task;
    }

    /// <summary>Shows the panel to a player who can't go on with the present account.</summary>
    public Task AskForOtherAccount()
    {
        needsOtherAccount = true;
        choice = new TaskCompletionSource();
        Activate();
        return choice.Task;
    }

    /// <summary>Shows the panel with working buttons, also after a sign-in that has failed.</summary>
    private void Activate()
    {
        if (wiredPanel != Panel)
            Wire();

        login.loaderLine.Hide();
        Panel.Render(facebook.IsAvailable, true, isAppleSupported, false);
        ReportButtons();
    }

    private void ReportButtons()
    {
        string shownButtons = facebook.IsAvailable ? "fb guest " : "guest ";
        reports.Send(LoginReports.EVENT_RENDER_LOGIN, message: shownButtons);
        login.OnRenderLogin.Raise(shownButtons);
    }

    /// <summary>Lets the player go on. They are logged in already.</summary>
    private void ChooseGuest()
    {
        login.OnGuestButtonClicked.Raise();
        reports.Send(LoginReports.EVENT_GUEST_CLICKED);
        Choose(LoginManager.LoginProvider.Guest);
    }

    private void OnPlayClicked()
    {
        login.OnPlayButtonClicked.Raise();
        Choose(LoginManager.LoginProvider.Apple);
    }

    private void Choose(LoginManager.LoginProvider provider)
    {
        login.loaderLine.Show();

        // Any choice answers the invitation. A player who returns to the login gets the usual panel.
        if (invitation != null)
            login.Host.Preferences.SetText(ANSWERED, inviting);
        invitation?.Close();
        (invitation, Panel) = (null, login.login);
        login.OnPlayerLogin.Raise(provider);
        choice.TrySetResult();
    }

    private void Wire()
    {
        LoginPanel panel = wiredPanel = Panel;
        panel.OnGuestClick.Add(ChooseGuest);
        panel.OnGuestClick.Add(() => login.Host.Preferences.SetInt(IS_GUEST, 1));

        // Guests are asked once more whether they don't want an account, but not at each start.
        panel.AfterOpenFacebookPopupDelay.Add(() =>
        {
            if (login.Host.Preferences.GetInt(IS_GUEST) == 1)
                panel.GuestSecondButton.Click();
        });
        panel.OnPlayClick.Add(OnPlayClicked);
        panel.OnFacebookClick.Add(() => OnFacebookClicked().Forget("Logging in with Facebook"));
        panel.OnAppleClick.Add(() => OnAppleClicked().Forget("Logging in with Apple"));
    }

    private async Task OnFacebookClicked()
    {
        login.OnFacebookButtonClicked.Raise();
        reports.Send(LoginReports.EVENT_FB_BTN_CLICKED);
        if (player.HasAppleId())
            login.OnHasAppleUserIdAfterFacebookClicked.Raise();

        FacebookConnection connection = FacebookConnection.failed;
        try
        {
            connection = await facebook.Connect(refreshToken: needsOtherAccount, confirmAccountSwitch: false);
        }
        finally
        {
            // After a failure, the player can choose a login again.
            if (connection == FacebookConnection.failed)
                Activate();
        }

        if (connection != FacebookConnection.failed)
            Choose(LoginManager.LoginProvider.Facebook);
    }

    private async Task OnAppleClicked()
    {
        login.OnAppleButtonClicked.Raise();
        reports.Send(LoginReports.EVENT_APPLE_BTN_CLICKED);
        login.loaderLine.Show();

        if (await apple.SignIn())
            Choose(LoginManager.LoginProvider.Apple);
        else
            Activate();
    }

    private void ReportInviteAnswers(OtherPlayerInfo friend, IInviteManager inviteManager)
    {
        Panel.OnAppleClick.Add(() => Report("play_on_apple"));
        Panel.OnFacebookClick.Add(() => Report("play_on_facebook"));
        Panel.OnGuestClick.Add(() => Report("play_on_guest"));
        Panel.OnPlayClick.Add(() => Report("play_on_apple"));

        void Report(string action) => inviteManager.SendEvent("friend_invite_you_popup_closed", action, friend.Id);
    }
}
