using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Facebook: silently at the start, from the login panel, and from the buttons within the game.</summary>
internal sealed class FacebookLogin(LoginManager login, LoginReports reports, Client client, Player player, FacebookSignIn facebook)
{
    private const string FACEBOOK_SWITCH_POPUP_ID = "facebookSwitchPopup";
    private const string LOADING_POPUP_ID = "loading";
    private const int FB_TOKEN_EXPIRATION_DAYS = 90;
    private const int FB_LOGOUT_TIMEOUT_MS = 2000;
    private const int FB_LOGOUT_POLL_MS = 100;

    /// <summary>Whether Facebook is offered anywhere in the game.</summary>
    public bool IsAvailable { get; private set; } = true;

    /// <summary>The board's popups, in which questions are asked from its start on; null before.</summary>
    public Popups? GamePopups { get; set; }

    /// <summary>Connects the player's Facebook account. A new login means that the game has to be loaded anew.</summary>
    /// <param name="refreshToken">Signs in again even if there is a token.</param>
    /// <param name="confirmAccountSwitch">
    /// Links the account if possible, and otherwise asks before another account is played. For the buttons within the game.
    /// </param>
    public async Task<FacebookConnection> Connect(bool refreshToken, bool confirmAccountSwitch)
    {
        login.OnLoggingInToFacebook.Raise();
        string previousLoginDate = facebook.LastLoginDate;

        if (!await player.LoginToFacebook(refreshToken))
        {
            login.OnFacebookLoginFailed.Raise();
            return FacebookConnection.failed;
        }

        login.OnFacebookLoginSucceeded.Raise();
        reports.Send(LoginReports.EVENT_LOGGED_IN_TO_FB);

        try
        {
            FacebookConnection connection =
                confirmAccountSwitch ? await LinkOrConfirmSwitch(previousLoginDate) : await LogInOrLink();
            if (connection == FacebookConnection.linked)
                login.OnLinkedFacebook.Raise();
            return connection;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.Host.Report($"Facebook login/link failed (confirmAccountSwitch: {confirmAccountSwitch})", failure);
            login.OnFacebookLoginException.Raise(failure.Message);
            return FacebookConnection.failed;
        }
    }

    /// <summary>Starts Facebook. If that fails, the game goes on without it.</summary>
    public async Task Start()
    {
        if (facebook.IsInitialized || await Initialize())
            Activate();
    }

    private async Task<bool> Initialize()
    {
        login.OnFacebookInit.Raise();

        try
        {
            await facebook.Initialize();
            login.OnFacebookInitialized.Raise();
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.Host.Report("Starting Facebook", failure);
            login.OnFacebookInitFailed.Raise(failure.Message);
            return false;
        }
    }

    private void Activate()
    {
        try
        {
            facebook.ActivateApp();
            login.OnFacebookActivated.Raise();
        }
        catch (Exception failure)
        {
            login.Host.Report("Telling Facebook that the game was opened", failure);
        }
    }

    /// <summary>Logs in to the account that is linked to the Facebook player who has signed in here. False when that isn't possible.</summary>
    public async Task<bool> LogInAgain()
    {
        login.OnFacebookAccessTokenDetected.Raise();

        try
        {
            bool isLoggedIn;
            // A day before the token expires, the player signs in again.
            if (facebook.DaysSinceLastLogin < FB_TOKEN_EXPIRATION_DAYS - 1)
            {
                isLoggedIn = await ProgressRescue.Run(player.TryFacebookLogin, login.popups);
            }
            else
            {
                reports.Send(LoginReports.EVENT_FB_REAUTH);
                isLoggedIn = await Connect(true, false) != FacebookConnection.failed;
            }

            if (!isLoggedIn)
                return false;

            reports.Send(LoginReports.EVENT_FB_LOGIN);
            login.OnPlayerLogin.Raise(LoginManager.LoginProvider.Facebook);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.Host.Report("Logging in with Facebook again", failure);
            return false;
        }
    }

    public async Task CheckAvailability()
    {
        const string DISABLE_FACEBOOK_KEY = "disable_facebook";
        Dictionary<string, string> values = await client.LoadTitleData([DISABLE_FACEBOOK_KEY]);
        IsAvailable = facebook.IsSupported && !Json.Read<bool>(values[DISABLE_FACEBOOK_KEY]);
    }

    private async Task<FacebookConnection> LogInOrLink()
    {
        if (await ProgressRescue.Run(player.TryFacebookLogin, login.popups))
            return await Connected(FacebookConnection.login);

        await login.BeginIsland();
        await player.LinkFacebook();
        return await Connected(FacebookConnection.linked);
    }

    private async Task<FacebookConnection> LinkOrConfirmSwitch(string previousLoginDate)
    {
        if (await player.TryLinkFacebook())
            return await Connected(FacebookConnection.linked);

        if (!await ConfirmAccountSwitch())
        {
            reports.Send(LoginReports.EVENT_FB_SWITCH_DECLINED);
            await Decline(previousLoginDate);
            return FacebookConnection.declined;
        }

        reports.Send(LoginReports.EVENT_FB_SWITCH_CONFIRMED);
        if (!await player.TryFacebookLogin())
            throw new InvalidOperationException("Could not switch to the existing Facebook account");
        return await Connected(FacebookConnection.login);
    }

    /// <summary>Reads the friends again, because Facebook adds some and another account has others.</summary>
    private async Task<FacebookConnection> Connected(FacebookConnection connection)
    {
        try
        {
            await player.GetFriendsInfo();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.Host.Report("Reading the friends after connecting Facebook", failure);
        }

        reports.Send(connection == FacebookConnection.login ? LoginReports.EVENT_FB_LOGIN : LoginReports.EVENT_FB_LINKED);
        login.OnPlayerLogin.Raise(LoginManager.LoginProvider.Facebook);
        return connection;
    }

    private async Task<bool> ConfirmAccountSwitch()
    {
        if (GamePopups == null || await GamePopups.FindAsync(FACEBOOK_SWITCH_POPUP_ID) is not AreYouSurePopup popup)
        {
            login.Host.Report("The popup that confirms a change of accounts is missing, so the account is kept");
            return false;
        }

        // The loading popup covers the screen during a login and would hide the question.
        if (await GamePopups.FindAsync(LOADING_POPUP_ID) is { } loading)
            GamePopups.Close(loading);

        bool isConfirmed = await popup.Ask(GamePopups);
        if (isConfirmed)
            GamePopups.Open(LOADING_POPUP_ID).Forget("Covering the change of accounts");
        return isConfirmed;
    }

    /// <summary>Logs out of Facebook, because the next start would otherwise play the other account.</summary>
    private async Task Decline(string previousLoginDate)
    {
        facebook.LogOut();

        for (int waited = 0; facebook.AccessToken != null; waited += FB_LOGOUT_POLL_MS)
        {
            if (waited >= FB_LOGOUT_TIMEOUT_MS)
            {
                login.Host.Report("Facebook still holds its token after the log-out; the next start may change accounts");
                break;
            }

            await login.Clock.Delay(FB_LOGOUT_POLL_MS / 1000f, login.UntilDestroyed);
        }

        facebook.LastLoginDate = previousLoginDate;
    }
}
