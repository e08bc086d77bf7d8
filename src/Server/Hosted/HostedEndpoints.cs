using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>The hosted account: another face of the same player record, with its own logins and its own errors.</summary>
internal sealed class HostedEndpoints(Tokens tokens, Logins logins, Database database, Features features) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        MapOpen<LoginRequest>(routes, "LoginWithDevice", (store, request) => LogIn(store, Logins.DEVICE, request.DeviceId, create: true));
        MapOpen<LoginRequest>(routes, "LoginWithFacebook", (store, request) => LogIn(store, Logins.FACEBOOK, request.AccessToken, create: false));
        MapOpen<LoginRequest>(routes, "LoginWithApple", (store, request) => LogIn(store, Logins.APPLE, request.IdentityToken, create: false));
        MapOpen<TitleDataRequest>(routes, "GetTitleData", (_, request) => Texts(request.Keys));
        Map<LoginRequest>(routes, "LinkFacebook", (player, request) => Link(player, Logins.FACEBOOK, request.AccessToken));
        Map<LoginRequest>(routes, "LinkApple", (player, request) => Link(player, Logins.APPLE, request.IdentityToken));
        Map<NamesRequest>(routes, "GetStatistics", (player, request) => Statistics(player, request.Names));
        Map<NamesRequest>(routes, "GetInventory", (player, _) => Inventory(player));
        Map<NamesRequest>(routes, "GetCatalog", (_, _) => features.Get<Catalog>().Items);
        Map<ProfileRequest>(routes, "GetProfile", (player, request) => Profile(request.PlayerId ?? player.Id));
    }

    private void Map<T>(IEndpointRouteBuilder routes, string call, Func<PlayerSession, T, object> answer) =>
        routes.MapPost($"/hosted/{call}", context => Answer<T>(context, (store, request) =>
            answer(logins.Check(store, tokens.Read(context.Request.Headers["X-Session-Ticket"], Token.HOSTED)), request)));

    /// <summary>For calls that need no login.</summary>
    private void MapOpen<T>(IEndpointRouteBuilder routes, string call, Func<Store, T, object> answer) =>
        routes.MapPost($"/hosted/{call}", context => Answer(context, answer));

    private async Task Answer<T>(HttpContext context, Func<Store, T, object> answer)
    {
        try
        {
            T request = await Http.Read<T>(context);
            await Http.Write(context, await database.Run(store => answer(store, request)));
        }
        catch (Refusal refusal)
        {
            await Http.Write(context, new { number = refusal.Code, message = refusal.Message }, StatusCodes.Status400BadRequest);
        }
    }

    private object LogIn(Store store, string kind, string? secret, bool create)
    {
        (PlayerSession player, bool isNew) = logins.Enter(store, kind, secret, create) ?? throw Refusal.NotFound("User not found");
        return new
        {
            PlayerId = player.Id,
            SessionTicket = tokens.Issue(player, Guid.NewGuid().ToString("N"), Token.HOSTED, []),
            // The game leads whoever it's told is new into the tutorial, and waits there if there is none.
            NewlyCreated = isNew && features.Get<Content>().Get<NewPlayerFile>("new-player").Tutorial,
            Created = player.Created.UtcDateTime,
            Statistics = Statistics(player, null),
            Profile = Profile(player.Id),
            ReadOnlyData = player.ReadOnlyData.All(),
            Inventory = Inventory(player),
            VirtualCurrency = player.Balances.All(),
        };
    }

    private object Link(PlayerSession player, string kind, string? secret)
    {
        logins.Link(player, kind, secret);
        return new { };
    }

    private object Texts(string[] keys) => features.Get<TitleData>().Texts.Where(text => keys.Contains(text.Key)).ToDictionary();

    private static object Statistics(PlayerSession player, string[]? names) => player.Statistics.All()
        .Where(statistic => names == null || names.Contains(statistic.Key))
        .Select(statistic => new { Name = statistic.Key, Value = (int)Math.Clamp(statistic.Value, int.MinValue, int.MaxValue) });

    private static object Inventory(PlayerSession player) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE).Values;

    // Where a player lives is nothing that this server finds out.
    private static object Profile(string player) => new { PlayerId = player, Locations = Array.Empty<object>() };

    private sealed record LoginRequest(string? DeviceId = null, string? AccessToken = null, string? IdentityToken = null);

    private sealed record NamesRequest(string[]? Names = null);

    private sealed record TitleDataRequest(string[] Keys);

    private sealed record ProfileRequest(string? PlayerId = null);
}
