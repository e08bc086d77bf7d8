using Kestrane.Platform;

namespace Kestrane.Tests.Account;

/// <summary>A stand-in for Apple's sign-in that answers as the test says, and for the safe store of its token.</summary>
internal sealed class ScriptedApple : IAppleSignIn, IProtectedStore
{
    private readonly Dictionary<string, string> secrets = [];

    /// <summary>The user of the next sign-in; null cancels it.</summary>
    public string? Next { get; set; }

    /// <summary>The answer to the question whether the sign-in still holds; null for no answer.</summary>
    public AppleCredentialState? State { get; set; } = AppleCredentialState.Authorized;
    public int SignIns { get; private set; }
    public bool IsSupported => true;

    public void Update()
    {
    }

    public Task<AppleCredentialState> GetCredentialState(string userId) => State is { } state
        ? Task.FromResult(state)
        : Task.FromException<AppleCredentialState>(new InvalidOperationException("No network"));

    public Task<AppleCredential?> SignIn()
    {
        SignIns++;
        return Task.FromResult(Next == null ? null : new AppleCredential(Next, "token of " + Next, "code"));
    }

    public string Read(string key) => secrets.GetValueOrDefault(key, "");
    public void Write(string key, string value) => secrets[key] = value;
    public void Delete(string key) => secrets.Remove(key);
}
