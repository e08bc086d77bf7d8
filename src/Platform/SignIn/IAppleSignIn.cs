namespace Kestrane.Platform;

/// <summary>Sign-in with the player's Apple account. Failures are thrown with a text for people.</summary>
public interface IAppleSignIn
{
    bool IsSupported { get; }

    /// <summary>Must be called once per frame: answers arrive during this call.</summary>
    void Update();

    Task<AppleCredentialState> GetCredentialState(string userId);

    /// <summary>Shows the sign-in and asks for name and e-mail. Missing when another kind of credential came back.</summary>
    Task<AppleCredential?> SignIn();
}
