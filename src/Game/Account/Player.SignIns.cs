namespace Kestrane.Tolvik;

/// <summary>Logs in with, or links, the player's Facebook and Apple accounts.</summary>
public sealed partial class Player
{
    /// <summary>The player's Facebook profile, as of the last sign-in since the game started.</summary>
    public FBUserDetails fbData { get; private set; }

    /// <summary>Makes sure that there is a Facebook token. False when the player cancelled the sign-in.</summary>
    /// <param name="refreshToken">Signs in again even though there is one.</param>
    public async Task<bool> LoginToFacebook(bool refreshToken)
    {
        if (!refreshToken && facebook.AccessToken != null)
            return true;

        if (await facebook.LogIn() is not { } details)
            return false;

        fbData = details;
        return true;
    }

    /// <summary>
    /// Logs in to the account that is linked to the Facebook player. False when there is none, or when the login fails. Throws a
    /// <see cref="DamagedProgressException"/> like <see cref="AnonymousLogin"/>.
    /// </summary>
    public async Task<bool> TryFacebookLogin()
    {
        if (facebook.AccessToken is not { } accessToken)
            return false;

        try
        {
            await SetLoginResult(await client.FacebookLogin(accessToken, DeviceId));
            return true;
        }
        catch (TolvikException ended) when (ended.error == TolvikErrorCode.FailedPrecondition)
        {
            // The Facebook token is no longer valid. Without this log-out, the player would never be asked to sign in again.
            facebook.LogOut();
            return false;
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or DamagedProgressException))
        {
            // The call has reported the failure. The previous login is still valid.
            return false;
        }
    }

    /// <summary>Parts this device from the island, if another way leads back to it.</summary>
    public Task LeaveDevice() => client.LeaveDevice(DeviceId);

    /// <summary>Links Facebook to this account. Fails when it belongs to another.</summary>
    public async Task LinkFacebook()
    {
        await client.LinkFacebook(facebook.AccessToken!);
        await LoadNakamaPlayer();
    }

    /// <summary>Links Facebook to this account. False when it belongs to another player.</summary>
    public async Task<bool> TryLinkFacebook()
    {
        if (!await client.TryLinkFacebook(facebook.AccessToken!))
            return false;

        await LoadNakamaPlayer();
        return true;
    }

    /// <summary>Logs in to the account that is linked to the Apple player, and returns the login's session variables.</summary>
    public async Task<IDictionary<string, string>> TryAppleLogin(string identityToken, string? authorizationCode)
    {
        LoginResult result = await client.TryAppleLogin(identityToken, authorizationCode, DeviceId);
        await SetLoginResult(result);
        return result.sessionVars;
    }

    public Task LinkApple(string identityToken) => client.LinkApple(identityToken);
}
