namespace Kestrane.Platform;

/// <summary>The implementation for desktops, which have no Apple sign-in.</summary>
public sealed class NoAppleSignIn : IAppleSignIn
{
    public bool IsSupported => false;
    public void Update() { }

    public Task<AppleCredentialState> GetCredentialState(string userId) =>
        Task.FromException<AppleCredentialState>(new PlatformNotSupportedException("There is no Apple sign-in here."));

    public Task<AppleCredential?> SignIn() =>
        Task.FromException<AppleCredential?>(new PlatformNotSupportedException("There is no Apple sign-in here."));
}
