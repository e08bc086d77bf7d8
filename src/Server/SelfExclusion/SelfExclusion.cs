using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Answers whether players have shut themselves out of the game. The game asks in two steps, first for a pass and then with it,
/// because the answer may also come from elsewhere.
/// </summary>
internal sealed class SelfExclusion(Secrets secrets, Gate gate, Tokens tokens, Logins logins, Database database) : IEndpoints
{
    /// <summary>True for those who are shut out.</summary>
    public const string DOCUMENT = "self_excluded";

    private const string STATUS_PATH = "/ostrel-self-exclusion-external-service/public/user-api/v1/status";
    private const string USE = "exclusion";

    public void Map(IEndpointRouteBuilder routes) => routes.MapPost(STATUS_PATH, GetStatus);

    [Procedure("getcredentials")]
    public Credentials GetCredentials(PlayerSession player) =>
        new(secrets.ServerKey, tokens.Issue(player, Guid.NewGuid().ToString("N"), USE, []));

    private async Task GetStatus(HttpContext context)
    {
        await gate.CheckBareKey(context, "Appkey");
        StatusRequest request = await Http.Read<StatusRequest>(context);
        Token token = tokens.Read(request.UserDataToken, USE);
        bool isOut = await database.Run(store => logins.Check(store, token).Read<bool>(DOCUMENT));
        await Http.Write(context, new { user = new { status = isOut ? "SELF_EXCLUSION_BANNED" : "ACTIVE" } });
    }

    internal sealed record Credentials([property: JsonPropertyName("appKey")] string Key, [property: JsonPropertyName("token")] string Token);

    private sealed record StatusRequest(string UserDataToken);
}
