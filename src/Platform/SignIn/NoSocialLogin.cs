namespace Kestrane.Platform;

/// <summary>The implementation for desktops, which have no Facebook sign-in. It is always initialised, and nobody is signed in.</summary>
public sealed class NoSocialLogin : ISocialLogin
{
    public bool IsSupported => false;
    public bool IsInitialized => true;
    public bool IsLoggedIn => false;
    public string? AccessToken => null;

    public Task Initialize() => Task.CompletedTask;
    public void ActivateApp() { }
    public Task<bool> LogIn(IReadOnlyList<string> permissions) => Task.FromResult(false);

    public Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address) =>
        Task.FromResult<IReadOnlyDictionary<string, object?>?>(null);

    public void LogOut() { }
}
