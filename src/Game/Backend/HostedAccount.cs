using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// The player's account outside the game server, over HTTP: identity, statistics, owned items, profile and a few settings. A refusal is thrown as
/// <see cref="HostedAccountException"/>. Go through <see cref="Client.CallHosted{T}"/>.
/// </summary>
/// <param name="key">The key that the server requires for a login.</param>
internal sealed class HostedAccount(HttpClient web, string titleId, string key)
{
    private readonly AuthenticationHeaderValue shownKey = new("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes(key + ":")));

    /// <summary>The ticket of the current login, which is sent with every call. A login is complete once its ticket is set here.</summary>
    public string? SessionTicket { get; set; }

    /// <summary>Logs in, and creates the account when the device has none yet.</summary>
    /// <param name="inviter">The player whose link has led here, or empty. With its proof, a new player needn't wait behind strangers.</param>
    public Task<HostedLogin> LoginWithDevice(string deviceId, string inviter, string proof) =>
        LogIn("LoginWithDevice", new { TitleId = titleId, DeviceId = deviceId, Inviter = inviter, Proof = proof });

    /// <summary>Logs in to the linked account. Refused when there is none. <see cref="LoginWithApple"/> does the same.</summary>
    public Task<HostedLogin> LoginWithFacebook(string accessToken) =>
        LogIn("LoginWithFacebook", new { TitleId = titleId, AccessToken = accessToken });

    public Task<HostedLogin> LoginWithApple(string identityToken) =>
        LogIn("LoginWithApple", new { TitleId = titleId, IdentityToken = identityToken });

    /// <summary>
    /// The time of the latest intact copy, after a login was refused because the player's data is damaged. Null when there is none.
    /// </summary>
    /// <param name="accessToken">Set when the login was one with Facebook.</param>
    public async Task<DateTimeOffset?> FindCopy(string deviceId, string? accessToken) =>
        (await Post<FoundCopy>("FindCopy", new { DeviceId = deviceId, AccessToken = accessToken }, shownKey)).Time;

    /// <summary>Replaces the player's damaged data with the latest copy. Without a copy, the player starts from the beginning.</summary>
    public Task GoOnFromCopy(string deviceId, string? accessToken) =>
        Post<object>("GoOnFromCopy", new { DeviceId = deviceId, AccessToken = accessToken }, shownKey);

    /// <summary>Links the account. Refused when the Facebook player is linked to another one.</summary>
    public Task LinkFacebook(string accessToken) => Post<object>("LinkFacebook", new { AccessToken = accessToken });

    public Task LinkApple(string identityToken) => Post<object>("LinkApple", new { IdentityToken = identityToken });

    public Task AnswerPage(string id, bool isConfirmed) => Post<object>("AnswerPage", new { Id = id, IsConfirmed = isConfirmed });

    /// <summary>Needs no login.</summary>
    public async Task<Dictionary<string, string>> GetTitleData(IReadOnlyList<string> keys) =>
        await Post<Dictionary<string, string>>("GetTitleData", new { TitleId = titleId, Keys = keys }) ?? [];

    public async Task<List<HostedStatistic>> GetStatistics(IReadOnlyList<string> names) =>
        await Post<List<HostedStatistic>>("GetStatistics", new { Names = names }) ?? [];

    public async Task<List<HostedItem>> GetInventory() => await Post<List<HostedItem>>("GetInventory", new { }) ?? [];

    /// <summary>The player's own profile.</summary>
    public async Task<HostedProfile> GetProfile() => await Post<HostedProfile>("GetProfile", new { }) ?? new HostedProfile();

    public async Task<List<CatalogRecord>> GetCatalog(string version) =>
        await Post<List<CatalogRecord>>("GetCatalog", new { CatalogVersion = version }) ?? [];

    /// <summary>Works only on a server for developers.</summary>
    public Task OpenContainer(string id, string version) =>
        Post<object>("OpenContainer", new { ContainerItemId = id, CatalogVersion = version });

    private async Task<HostedLogin> LogIn(string call, object request) =>
        await Post<HostedLogin>(call, request, shownKey) ?? throw new JsonException("The login has no content.");

    private async Task<T?> Post<T>(string call, object request, AuthenticationHeaderValue? authorization = null)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, "hosted/" + call)
        {
            Content = new StringContent(Json.Write(request), Encoding.UTF8, "application/json")
        };

        message.Headers.Authorization = authorization;
        if (SessionTicket != null)
            message.Headers.Add("X-Session-Ticket", SessionTicket);

        using HttpResponseMessage answer = await web.SendAsync(message);
        string text = await answer.Content.ReadAsStringAsync();

        if (answer.IsSuccessStatusCode)
            return Json.Read<T>(text);

        if ((int)answer.StatusCode >= 500)
            throw new HttpRequestException(answer.ReasonPhrase ?? call, inner: null, answer.StatusCode);

        HostedRefusal refusal = Json.Read<HostedRefusal>(text);
        throw new HostedAccountException(refusal.number, refusal.message ?? answer.ReasonPhrase ?? call);
    }

    private readonly record struct FoundCopy(DateTimeOffset? Time);

    private readonly record struct HostedRefusal(int number, string? message);
}
