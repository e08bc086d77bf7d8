using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Logs in with Apple: silently at the start, or from the login panel.</summary>
public sealed partial class LoginManager
{
    private const string APPLE_NOT_LINKED_WITH_PLAYFAB = "user not found";

    /// <summary>Errors after which the player has to sign in again.</summary>
    private static readonly string[] APPLE_ERROR_RETRY_LOGIN =
    [
        "no apple token found", "the token has expired or has been revoked", "the code has expired or has been revoked"
    ];

    private async Task<bool> LoginToApple(string appleID)
    {
        OnLogingInToApple?.Invoke();

        try
        {
            if (await platform.AppleSignIn.GetCredentialState(appleID) != AppleCredentialState.Authorized)
            {
                OnAppleNotAuthorized?.Invoke();
                player.ClearAppleLoginKeys();
                return await SignInToApple();
            }

            OnAppleAuthorized?.Invoke();
            player.SetAppleIdentityToken(await player.TryAppleLogin(player.GetAppleIdentityToken(), null));
            SendEvent(EVENT_APPLE_LOGIN);
            return true;
        }
        catch (Exception failure) when (IsAny(failure, APPLE_ERROR_RETRY_LOGIN))
        {
            return await SignInToApple();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // A failed request doesn't make the stored sign-in invalid: it is used again at the next start.
            OnFailedLoginToApple?.Invoke(failure.Message);
            return false;
        }
    }

    /// <param name="isAgain">The player has just signed in, and the server wants it once more. A third time wouldn't help.</param>
    private async Task<bool> SignInToApple(bool isAgain = false)
    {
        OnSignInToApple?.Invoke();

        try
        {
            return await platform.AppleSignIn.SignIn() is { } credential && await AuthenticateWithApple(credential, mayLink: true, mayAskAgain: !isAgain);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            OnFailedSignInToApple?.Invoke(failure.Message);
            return false;
        }
    }

    /// <summary>Logs in to the account that is linked to the Apple player. If there is none, links the current account.</summary>
    private async Task<bool> AuthenticateWithApple(AppleCredential credential, bool mayLink, bool mayAskAgain)
    {
        try
        {
            await player.TryAppleLogin(credential.IdentityToken, credential.AuthorizationCode);
            SendEvent(EVENT_APPLE_LOGIN);
            player.SetAppleIDAndIdentityToken(credential.UserId, credential.IdentityToken);
            return true;
        }
        catch (Exception failure) when (mayLink && client.session != null && IsAny(failure, APPLE_NOT_LINKED_WITH_PLAYFAB))
        {
            await player.LinkApple(credential.IdentityToken);
            SendEvent(EVENT_APPLE_LINKED);
            OnLinkedApple?.Invoke();
            return await AuthenticateWithApple(credential, mayLink: false, mayAskAgain);
        }
        catch (Exception failure) when (mayAskAgain && IsAny(failure, APPLE_ERROR_RETRY_LOGIN))
        {
            return await SignInToApple(isAgain: true);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            OnFailedLoginToApple?.Invoke(failure.Message);
            return false;
        }
    }

    private async Task OnAppleClicked()
    {
        OnAppleButtonClicked?.Invoke();
        SendEvent(EVENT_APPLE_BTN_CLICKED);
        loaderLine.Show();

        if (await SignInToApple())
            Choose(LoginProvider.Apple);
        else
            ActivateLoginPanel();
    }

    private static bool IsAny(Exception failure, params string[] texts) =>
        texts.Any(text => failure.ToString().Contains(text, StringComparison.OrdinalIgnoreCase));
}
