using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// Logins. The player has an account on the hosted service and one on the game server. The current login is only replaced once both have answered and
/// the account's record is read, so a failed login changes nothing.
/// </summary>
public sealed partial class Client
{
    private const string USER_CREATE_TABLE = "user_create";

    /// <summary>How many logins had ended before they were complete.</summary>
    private int endedLogins;

    internal static string AppVersion { get; } = typeof(Client).Assembly.GetName().Version!.ToString(3);

    /// <summary>
    /// Logs in with this installation's account, which the first login creates. Throws a <see cref="DamagedProgressException"/> when the player's
    /// data is damaged, so that the player can decide.
    /// </summary>
    public async Task<LoginResult> AnonymousLogin(string deviceId)
    {
        HostedLogin hosted = await OrOfferCopy(
            Report("anonymous_login_internal_failed", () => RunHosted(account =>
                account.LoginWithDevice(deviceId, game.Preferences.GetText(INVITER), game.Preferences.GetText(PROOF)),
                isNeeded: true)), deviceId);

        return await Enter(hosted, "authenticate_device_async_failed",
            () => client.AuthenticateDeviceAsync(deviceId, hosted.PlayerId, true, GetSessionVars(deviceId)), () => AnonymousLogin(deviceId));
    }

    /// <summary>
    /// Logs in to the account that is linked to the Facebook player. Refused when there is none. Damaged data is treated as in
    /// <see cref="AnonymousLogin"/>.
    /// </summary>
    public async Task<LoginResult> FacebookLogin(string accessToken, string deviceId)
    {
        HostedLogin hosted = await OrOfferCopy(
            Report("facebook_login_failed", () => RunHosted(account => account.LoginWithFacebook(accessToken), isNeeded: true), USER_CREATE_TABLE),
            deviceId, accessToken);

        return await Enter(hosted, "facebook_authenticate_failed",
            () => client.AuthenticateFacebookAsync(accessToken, null, false, true, GetSessionVars(deviceId)),
            () => FacebookLogin(accessToken, deviceId));
    }

    /// <summary>Logs in to the account that is linked to the Apple player. Refused when there is none.</summary>
    /// <param name="authorizationCode">Null unless the player has just signed in.</param>
    public Task<LoginResult> TryAppleLogin(string identityToken, string? authorizationCode, string deviceId) =>
        Report("try_apple_login_failed", async () =>
        {
            HostedLogin hosted = await Report("failed_apple_login",
                () => RunHosted(account => account.LoginWithApple(identityToken), isNeeded: true), USER_CREATE_TABLE);

            Dictionary<string, string> vars = GetSessionVars(deviceId);
            if (authorizationCode != null)
                vars["apple_auth_code"] = authorizationCode;

            return await Enter(hosted, "apple_authenticate_failed",
                () => client.AuthenticateAppleAsync(identityToken, hosted.PlayerId, false, vars, true),
                () => TryAppleLogin(identityToken, null, deviceId));
        }, USER_CREATE_TABLE);

    /// <summary>Asks whether a login of an earlier run still holds. If it has ended, <see cref="OnSessionRevoked"/> is raised.</summary>
    public async Task<bool> Holds(ISession earlier)
    {
        session = earlier;
        try
        {
            await netManager.Run(() => HandleNakamCalls(() => client.GetAccountAsync(earlier)), isNeeded: true);
        }
        catch (TolvikException end) when (end.error == TolvikErrorCode.AuthTokenInvalid)
        {
            return false;
        }

        session = null;
        return true;
    }

    /// <summary>The game server's record of the player: name, picture, age.</summary>
    public Task<IApiAccount> GetNakamaAccount() => GetNakamaAccount(session!);

    private async Task<HostedLogin> OrOfferCopy(Task<HostedLogin> login, string deviceId, string? accessToken = null)
    {
        try
        {
            return await login;
        }
        catch (TolvikException damage) when (damage.error == TolvikErrorCode.Damaged)
        {
            DateTimeOffset? lastCopy = await RunHosted(account => account.FindCopy(deviceId, accessToken), isNeeded: true);
            throw new DamagedProgressException(damage.Message, lastCopy, GoOnFromCopy, damage);
        }

        Task GoOnFromCopy() => RunHosted(async account =>
        {
            await account.GoOnFromCopy(deviceId, accessToken);
            return true;
        });
    }

    /// <param name="logInAgain">Repeats the login when the player's data has changed since.</param>
    private async Task<LoginResult> Enter(
        HostedLogin hosted, string failureEvent, Func<Task<ISession>> authenticate, Func<Task<LoginResult>> logInAgain)
    {
        ISession entered = await Report(failureEvent, () => netManager.Run(() => HandleNakamCalls(authenticate), isNeeded: true));
        if (await SendUnanswered(entered))
            return await logInAgain();

        IApiAccount account;
        try
        {
            account = await GetNakamaAccount(entered);
        }
        catch (TolvikException failure) when (failure.error == TolvikErrorCode.KeyRefused && endedLogins++ < MAX_RETRY)
        {
            // The login had the same key, so it was another device's login that has ended it. The player wants to play here, too. If that goes on, it
            // has another reason, such as a proxy that lets only the key through.
            return await logInAgain();
        }

        session = entered;
        Hosted.SessionTicket = hosted.SessionTicket;

        await Task.WhenAny(OpenLine(failureEvent), game.Clock.Delay(Tolvik.SocketWrapper.PATIENCE_SECONDS, disposal.Token));
        disposal.Token.ThrowIfCancellationRequested();
        return new LoginResult(hosted, entered.Vars, account);
    }

    private async Task OpenLine(string failureEvent)
    {
        try
        {
            await InitSocketWrapper();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendEvent(failureEvent, failure.ToString(), failure.Message);
        }
    }

    private async Task<IApiAccount> GetNakamaAccount(ISession of)
    {
        IApiAccount account = await Report("GetNakamaAccount_failed",
            () => netManager.Run(() => HandleNakamCalls(() => client.GetAccountAsync(of)), isNeeded: true));
        SendEvent("get_nakama_account_completed", "", "", "login");
        return account;
    }

    private Dictionary<string, string> GetSessionVars(string deviceId) => new()
    {
        ["version"] = AppVersion,
        ["device_id"] = deviceId,
        ["platformType"] = DeviceInfoProvider.GetPlatformType(),
        ["marketType"] = DeviceInfoProvider.GetMarketType(),
        [OpenedBoxes.VARIABLE] = game.Preferences.GetText(OpenedBoxes.VARIABLE)
    };
}
