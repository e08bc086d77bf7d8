using Kestrane.Platform;

namespace Kestrane.Tests.Account;

/// <summary>A stand-in for Facebook's sign-in that answers as the test says.</summary>
internal sealed class ScriptedFacebook : ISocialLogin
{
    /// <summary>The token of the next sign-in; null cancels it.</summary>
    public string? NextToken { get; set; }
    public int SignIns { get; private set; }

    public bool IsSupported => true;
    public bool IsInitialized { get; private set; }
    public bool IsLoggedIn => AccessToken != null;
    public string? AccessToken { get; set; }

    public Task Initialize()
    {
        IsInitialized = true;
        return Task.CompletedTask;
    }

    public void ActivateApp()
    {
    }

    public Task<bool> LogIn(IReadOnlyList<string> permissions)
    {
        SignIns++;
        AccessToken = NextToken ?? AccessToken;
        return Task.FromResult(NextToken != null);
    }

    public Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address) =>
        Task.FromResult<IReadOnlyDictionary<string, object?>?>(new Dictionary<string, object?> { ["first_name"] = "Ada" });

    public void LogOut() => AccessToken = null;
}
