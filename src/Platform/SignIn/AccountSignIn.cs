using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;

namespace Kestrane.Platform;

/// <summary>
/// Signs players in with an account on a shared server, so that they can continue on another device. The token is stored in the protected
/// store; the passphrase isn't stored.
/// </summary>
public sealed class AccountSignIn : ISocialLogin, IDisposable
{
    private const string TOKEN = "account_token", NAME = "account_name";
    private const string NO_ANSWER = "The server doesn't answer. Please try again.";

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(15);

    private readonly HttpClient web;
    private readonly string device;
    private readonly IProtectedStore store;

    /// <summary>
    /// The keys of the stored token and name. They include the server, because another server could use the token to sign in as the player.
    /// </summary>
    private readonly string tokenKey, nameKey;

    /// <param name="key">The server's key, which is needed before a sign-in.</param>
    /// <param name="device">The id by which the server knows this device.</param>
    public AccountSignIn(Uri server, string key, string device, IProtectedStore store)
    {
        (this.device, this.store) = (device, store);
        (tokenKey, nameKey) = ($"{TOKEN} {server.Authority}", $"{NAME} {server.Authority}");
        TakeOver(TOKEN, tokenKey);
        TakeOver(NAME, nameKey);

        // A proxy in the environment would catch even requests to this machine, and a redirect would take the passphrase to another host.
        var network = new SocketsHttpHandler { UseProxy = false, AllowAutoRedirect = false };
        web = new HttpClient(network) { BaseAddress = new Uri(server, "/sign-in/"), Timeout = patience };
        web.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes(key + ":")));
    }

    /// <summary>The window for the name and the passphrase; null until the game can show it.</summary>
    public IAccountWindow? Window { get; set; }

    public bool IsSupported => true;
    public bool IsInitialized => true;
    public bool IsLoggedIn => AccessToken != null;
    public string? AccessToken => store.Read(tokenKey) is { Length: > 0 } token ? token : null;

    public Task Initialize() => Task.CompletedTask;

    public void ActivateApp()
    {
    }

    public async Task<bool> LogIn(IReadOnlyList<string> permissions)
    {
        if (Window == null)
            return false;

        bool isSignedIn = false;
        await Window.SignIn(async (name, passphrase, isNew) =>
        {
            string? mistake = await Ask(isNew ? "join" : "enter", new { device, name, passphrase }, name);
            isSignedIn |= mistake == null;
            return mistake;
        });
        return isSignedIn;
    }

    /// <summary>Changes the passphrase of a player who is signed in. All other devices have to sign in again.</summary>
    /// <param name="sessions">Returns the tokens of the logins with which the player goes on here.</param>
    public Task ChangePassphrase(Func<IReadOnlyList<string>> sessions)
    {
        string name = store.Read(nameKey);
        return Window?.ChangePassphrase(
            name, passphrase => Ask("passphrase", new { token = AccessToken, device, sessions = sessions(), passphrase }, name))
            ?? Task.CompletedTask;
    }

    /// <summary>Returns only the name, because the server stores no other data.</summary>
    public Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address) =>
        Task.FromResult<IReadOnlyDictionary<string, object?>?>(new Dictionary<string, object?> { ["first_name"] = store.Read(nameKey) });

    public void LogOut()
    {
        if (AccessToken is not { } token)
            return;

        store.Delete(tokenKey);
        store.Delete(nameKey);
        _ = End(token);
    }

    public void Dispose() => web.Dispose();

    /// <summary>Moves a sign-in of an earlier version, which was stored without its server, to the present server.</summary>
    private void TakeOver(string old, string own)
    {
        if (store.Read(old) is not { Length: > 0 } secret)
            return;

        store.Write(own, secret);
        store.Delete(old);
    }

    /// <summary>Sends a request, and stores the token from the answer. Returns null, or a text for the player that says what is wrong.</summary>
    private async Task<string?> Ask(string call, object request, string name)
    {
        try
        {
            using HttpResponseMessage answer = await web.PostAsJsonAsync(call, request);
            JsonElement content = await answer.Content.ReadFromJsonAsync<JsonElement>();
            if (!answer.IsSuccessStatusCode)
                return content.GetProperty("message").GetString();

            store.Write(tokenKey, content.GetProperty("token").GetString()!);
            store.Write(nameKey, name);
            return null;
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or JsonException or KeyNotFoundException)
        {
            return NO_ANSWER;
        }
    }

    private async Task End(string token)
    {
        try
        {
            using HttpResponseMessage answer = await web.PostAsJsonAsync("end", new { token });
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException)
        {
            // The token is deleted on this device already, and expires on the server.
        }
    }
}
