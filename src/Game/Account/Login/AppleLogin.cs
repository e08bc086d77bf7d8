using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Logs in with Apple: silently at the start, or from the login panel.</summary>
internal sealed class AppleLogin(LoginManager login, LoginReports reports, Client client, Player player, IAppleSignIn apple)
{
    private const string APPLE_NOT_LINKED_WITH_PLAYFAB = "user not found";

    /// <summary>Errors after which the player has to sign in again.</summary>
    private static readonly string[] APPLE_ERROR_RETRY_LOGIN =
    [
        "no apple token found", "the token has expired or has been revoked", "the code has expired or has been revoked"
    ];

    public async Task<bool> LogIn(string appleID)
    {
        login.OnLogingInToApple.Raise();

        try
        {
            if (await apple.GetCredentialState(appleID) != AppleCredentialState.Authorized)
            {
                login.OnAppleNotAuthorized.Raise();
                player.ClearAppleLoginKeys();
                return await SignIn();
            }

            login.OnAppleAuthorized.Raise();
            player.SetAppleIdentityToken(await player.TryAppleLogin(player.GetAppleIdentityToken(), null));
            reports.Send(LoginReports.EVENT_APPLE_LOGIN);
            return true;
        }
        catch (Exception failure) when (IsAny(failure, APPLE_ERROR_RETRY_LOGIN))
        {
            return await SignIn();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // A failed request doesn't make the stored sign-in invalid: it is used again at the next start.
            login.OnFailedLoginToApple.Raise(failure.Message);
            return false;
        }
    }

    /// <param name="isAgain">The player has just signed in, and the server wants it once more. A third time wouldn't help.</param>
    public async Task<bool> SignIn(bool isAgain = false)
    {
        login.OnSignInToApple.Raise();

        try
        {
            return await apple.SignIn() is { } credential && await AuthenticateWithApple(credential, mayLink: true, mayAskAgain: !isAgain);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.OnFailedSignInToApple.Raise(failure.Message);
            return false;
        }
    }

    /// <summary>Logs in to the account that is linked to the Apple player. If there is none, links the current account.</summary>
    private async Task<bool> AuthenticateWithApple(AppleCredential credential, bool mayLink, bool mayAskAgain)
    {
        try
        {
            await player.TryAppleLogin(credential.IdentityToken, credential.AuthorizationCode);
            reports.Send(LoginReports.EVENT_APPLE_LOGIN);
            player.SetAppleIDAndIdentityToken(credential.UserId, credential.IdentityToken);
            return true;
        }
        catch (Exception failure) when (mayLink && client.session != null && IsAny(failure, APPLE_NOT_LINKED_WITH_PLAYFAB))
        {
            await player.LinkApple(credential.IdentityToken);
            reports.Send(LoginReports.EVENT_APPLE_LINKED);
            login.OnLinkedApple.Raise();
            return await AuthenticateWithApple(credential, mayLink: false, mayAskAgain);
        }
        catch (Exception failure) when (mayAskAgain && IsAny(failure, APPLE_ERROR_RETRY_LOGIN))
        {
            return await SignIn(isAgain: true);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            login.OnFailedLoginToApple.Raise(failure.Message);
            return false;
        }
    }

    private static bool IsAny(Exception failure, params string[] texts) =>
        texts.Any(text => failure.ToString().Contains(text, StringComparison.OrdinalIgnoreCase));
}
