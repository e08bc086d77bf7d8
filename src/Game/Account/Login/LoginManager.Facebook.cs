using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Facebook: silently at the start, from the login panel, and from the buttons within the game.</summary>
public sealed partial class LoginManager
{
    private const string FACEBOOK_SWITCH_POPUP_ID = "facebookSwitchPopup";
    private const string LOADING_POPUP_ID = "loading";
    private const int FB_TOKEN_EXPIRATION_DAYS = 90;
    private const int FB_LOGOUT_TIMEOUT_MS = 2000;
    private const int FB_LOGOUT_POLL_MS = 100;

    private Popups? gamePopups;

    /// <summary>Provides the board's popups, in which questions are asked from now on.</summary>
    public void OnSceneLoaded(Popups popupsOfGame) => gamePopups = popupsOfGame;

    /// <summary>The player is signed in with an account of this game, whose passphrase can be changed here.</summary>
    public bool HasOwnAccount => platform.SocialLogin is AccountSignIn { IsLoggedIn: true };

    public Task ChangePassphrase() =>
        platform.SocialLogin is AccountSignIn account ? account.ChangePassphrase(() => client.SessionTokens) : Task.CompletedTask;

    /// <summary>Connects the player's Facebook account. A new login means that the game has to be loaded anew.</summary>
    /// <param name="refreshToken">Signs in again even if there is a token.</param>
    /// <param name="confirmAccountSwitch">
    /// Links the account if possible, and otherwise asks before another account is played. For the buttons within the game.
    /// </param>
    public async Task<FacebookConnection> LoginToFacebook(bool refreshToken, bool confirmAccountSwitch)
    {
        OnLoggingInToFacebook?.Invoke();
        string previousLoginDate = facebook.LastLoginDate;

        if (!await player.LoginToFacebook(refreshToken))
        {
            OnFacebookLoginFailed?.Invoke();
            return FacebookConnection.failed;
        }

        OnFacebookLoginSucceeded?.Invoke();
        SendEvent(EVENT_LOGGED_IN_TO_FB);

        try
        {
            FacebookConnection connection =
                confirmAccountSwitch ? await LinkOrConfirmSwitch(previousLoginDate) : await LoginOrLinkFacebook();
            if (connection == FacebookConnection.linked)
                OnLinkedFacebook?.Invoke();
            return connection;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report($"Facebook login/link failed (confirmAccountSwitch: {confirmAccountSwitch})", failure);
            OnFacebookLoginException?.Invoke(failure.Message);
            return FacebookConnection.failed;
        }
    }

    /// <summary>False when Facebook can't be initialized: the game starts without it.</summary>
    private async Task<bool> FacebookInit()
    {
        OnFacebookInit?.Invoke();

        try
        {
            await facebook.Initialize();
            OnFacebookInitialized?.Invoke();
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report("Starting Facebook", failure);
            OnFacebookInitFailed?.Invoke(failure.Message);
            return false;
        }
    }

    private void FacebookActivate()
    {
        try
        {
            facebook.ActivateApp();
            OnFacebookActivated?.Invoke();
        }
        catch (Exception failure)
        {
            Host.Report("Telling Facebook that the game was opened", failure);
        }
    }

    /// <summary>Logs in to the account that is linked to the Facebook player who has signed in here. False when that isn't possible.</summary>
    private async Task<bool> ReLoginWithFacebook()
    {
        OnFacebookAccessTokenDetected?.Invoke();

        try
        {
            bool isLoggedIn;
            // A day before the token expires, the player signs in again.
            if (facebook.DaysSinceLastLogin < FB_TOKEN_EXPIRATION_DAYS - 1)
            {
                isLoggedIn = await ProgressRescue.Run(player.TryFacebookLogin, popups);
            }
            else
            {
                SendEvent(EVENT_FB_REAUTH);
                isLoggedIn = await LoginToFacebook(true, false) != FacebookConnection.failed;
            }

            if (!isLoggedIn)
                return false;

            SendEvent(EVENT_FB_LOGIN);
            OnPlayerLogin?.Invoke(LoginProvider.Facebook);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report("Logging in with Facebook again", failure);
            return false;
        }
    }

    private async Task CheckFacebookAvailability()
    {
        const string DISABLE_FACEBOOK_KEY = "disable_facebook";
        Dictionary<string, string> values = await client.LoadTitleData([DISABLE_FACEBOOK_KEY]);
        isFacebookAvailable = facebook.IsSupported && !Tolvik.Json.Read<bool>(values[DISABLE_FACEBOOK_KEY]);
    }

    private async Task OnFacebookClicked()
    {
        OnFacebookButtonClicked?.Invoke();
        SendEvent(EVENT_FB_BTN_CLICKED);
        if (player.HasAppleId())
            OnHasAppleUserIdAfterFacebookClicked?.Invoke();

        FacebookConnection connection = FacebookConnection.failed;
        try
        {
            connection = await LoginToFacebook(refreshToken: needsOtherAccount, confirmAccountSwitch: false);
        }
        finally
        {
            // After a failure, the player can choose a login again.
            if (connection == FacebookConnection.failed)
                ActivateLoginPanel();
        }

        if (connection != FacebookConnection.failed)
            Choose(LoginProvider.Facebook);
    }

    private async Task<FacebookConnection> LoginOrLinkFacebook()
    {
        if (await ProgressRescue.Run(player.TryFacebookLogin, popups))
            return await Connected(FacebookConnection.login);

        await player.LinkFacebook();
        return await Connected(FacebookConnection.linked);
    }

    private async Task<FacebookConnection> LinkOrConfirmSwitch(string previousLoginDate)
    {
        if (await player.TryLinkFacebook())
            return await Connected(FacebookConnection.linked);

        if (!await ConfirmAccountSwitch())
        {
            SendEvent(EVENT_FB_SWITCH_DECLINED);
            await DeclineFacebookAccount(previousLoginDate);
            return FacebookConnection.declined;
        }

        SendEvent(EVENT_FB_SWITCH_CONFIRMED);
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
            Host.Report("Reading the friends after connecting Facebook", failure);
        }

        SendEvent(connection == FacebookConnection.login ? EVENT_FB_LOGIN : EVENT_FB_LINKED);
        OnPlayerLogin?.Invoke(LoginProvider.Facebook);
        return connection;
    }

    private async Task<bool> ConfirmAccountSwitch()
    {
        if (gamePopups == null || await gamePopups.FindAsync(FACEBOOK_SWITCH_POPUP_ID) is not AreYouSurePopup popup)
        {
            Host.Report("The popup that confirms a change of accounts is missing, so the account is kept");
            return false;
        }

        // The loading popup covers the screen during a login and would hide the question.
        if (await gamePopups.FindAsync(LOADING_POPUP_ID) is { } loading)
            gamePopups.Close(loading);

        bool isConfirmed = await popup.Ask(gamePopups);
        if (isConfirmed)
            gamePopups.Open(LOADING_POPUP_ID).Forget("Covering the change of accounts");
        return isConfirmed;
    }

    /// <summary>Logs out of Facebook, because the next start would otherwise play the other account.</summary>
    private async Task DeclineFacebookAccount(string previousLoginDate)
    {
        facebook.LogOut();

        for (int waited = 0; facebook.AccessToken != null; waited += FB_LOGOUT_POLL_MS)
        {
            if (waited >= FB_LOGOUT_TIMEOUT_MS)
            {
                Host.Report("Facebook still holds its token after the log-out; the next start may change accounts");
                break;
            }

            await Clock.Delay(FB_LOGOUT_POLL_MS / 1000f, UntilDestroyed);
        }

        facebook.LastLoginDate = previousLoginDate;
    }
}
