using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Tells the game whether players have excluded themselves. The game first asks for a pass and then calls with it, because another service
/// could give the answer. The page on playing safely has another pass, with which it can only ask for a break.
/// </summary>
internal sealed class SelfExclusion(Secrets secrets, Gate gate, Tokens tokens, PageRequests pages, TimeProvider clock) : IEndpoints
{
    /// <summary>The document with the end of the player's exclusion.</summary>
    private const string DOCUMENT = "break_until";
    private const string BREAK_PATH = "/responsible_gaming/break";
    private const int MAX_DAYS = 365;

    private const string STATUS_PATH = "/ostrel-self-exclusion-external-service/public/user-api/v1/status";
    private const string USE = "exclusion";
    private const string PAGE = "break";

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost(STATUS_PATH, GetStatus);
        routes.MapPost(BREAK_PATH, TakeBreak);
    }

    [Procedure("getcredentials")]
    public Credentials GetCredentials(PlayerSession player) =>
        new(secrets.ServerKey, tokens.Issue(player, Guid.NewGuid().ToString("N"), USE, []));

    [Procedure("GetBreakPass")]
    public string GetBreakPass(PlayerSession player) => pages.Issue(player, PAGE);

    private async Task GetStatus(HttpContext context)
    {
        await gate.CheckBareKey(context, "Appkey");
        StatusRequest request = await Http.Read<StatusRequest>(context);
        bool isOut = await gate.Enter(
            tokens.Read(request.UserDataToken, USE), player => player.Read<DateTimeOffset>(DOCUMENT) > clock.GetUtcNow());
        await Http.Write(context, new { user = new { status = isOut ? "SELF_EXCLUSION_BANNED" : "ACTIVE" } });
    }

    /// <summary>Starts a break. It never shortens a longer one, so that a player can't return early by asking for a shorter break.</summary>
    private async Task TakeBreak(HttpContext context)
    {
        BreakRequest request = await Http.Read<BreakRequest>(context);
        if (request.Days is < 1 or > MAX_DAYS)
            throw Refusal.Invalid("A break takes between one day and a year");

        await pages.Ask(PAGE, request.Pass, request.Days, player =>
        {
            DateTimeOffset end = clock.GetUtcNow().AddDays(request.Days);
            if (player.Read<DateTimeOffset>(DOCUMENT) < end)
                player.Write(DOCUMENT, end);
        });
        await Http.Write(context, new { });
    }

    internal sealed record Credentials([property: JsonPropertyName("appKey")] string Key, [property: JsonPropertyName("token")] string Token);

    private sealed record StatusRequest(string UserDataToken);

    private sealed record BreakRequest(string Pass, int Days);
}
