using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Answers the game's calls about the account record, and links the player to a social account or ends that link.</summary>
internal sealed class AccountEndpoints(Gate gate, Logins logins) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/v2/account", Get);
        routes.MapPost("/v2/account/link/facebook", context => Change(context, logins.Link));
        routes.MapPost("/v2/account/unlink/facebook", context => Change(context, logins.Unlink));
    }

    private async Task Get(HttpContext context)
    {
        Account account = await gate.Enter(context, player => new Account(
            player.Id, player.Name, player.DisplayName, player.Avatar, Json.Write(player.Metadata.All()), Logins.FacebookId(player)));
        await Http.Write(context, new { user = account });
    }

    private async Task Change(HttpContext context, Action<PlayerSession, string, string?> change)
    {
        Token token = gate.ReadToken(context);
        LinkRequest request = await Http.Read<LinkRequest>(context);
        await gate.Enter(token, player =>
        {
            change(player, Logins.FACEBOOK, request.Token);
            return true;
        });
        await Http.Write(context, new { });
    }

    private sealed record LinkRequest(string? Token = null);

    private sealed record Account(
        [property: JsonPropertyName("id")] string Id,
        [property: JsonPropertyName("username")] string Name,
        [property: JsonPropertyName("display_name")] string DisplayName,
        [property: JsonPropertyName("avatar_url")] string Avatar,
        [property: JsonPropertyName("metadata")] string Metadata,
        [property: JsonPropertyName("facebook_id")] string? FacebookId);
}
