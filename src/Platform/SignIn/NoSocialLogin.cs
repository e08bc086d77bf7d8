namespace Kestrane.Platform;

/// <summary>For desktops, which have no Facebook sign-in: always initialised, and never signed in.</summary>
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
