namespace Kestrane.Platform;

/// <summary>Signs players in with their Apple account. The messages of its exceptions can be shown to players.</summary>
public interface IAppleSignIn
{
    bool IsSupported { get; }

    /// <summary>Processes results. Must be called once per frame.</summary>
    void Update();

    Task<AppleCredentialState> GetCredentialState(string userId);

    /// <summary>
    /// Shows the sign-in, which asks for the name and the e-mail address. Returns null if the result is another kind of credential.
    /// </summary>
    Task<AppleCredential?> SignIn();
}
