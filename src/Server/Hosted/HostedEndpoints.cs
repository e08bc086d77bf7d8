/*
 * Maps the calls under /hosted/ to their handlers and gives answers and refusals one common form.
 * Logins and rescues come without a ticket and find the player by a secret in the request. A login
 * issues a session ticket, which the calls mapped through the generic Map must then send in a
 * header to get the player's session. GetTitleData needs neither. Every route ends in the private
 * static Map, which writes the result.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Answers the calls of the hosted account. It belongs to the same player record, but has its own logins and error codes.</summary>
internal sealed class HostedEndpoints(
    Gate gate, Tokens tokens, Logins logins, Rescue rescue, PageRequests pages, Database database, Callers callers, Features features) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        // Only the device login may create a player. With the other two, an account that isn't
        // linked to a player is refused.
        MapLogin(routes, "LoginWithDevice", Logins.DEVICE, request => request.DeviceId, create: true);
        MapLogin(routes, "LoginWithFacebook", Logins.FACEBOOK, request => request.AccessToken, create: false);
        MapLogin(routes, "LoginWithApple", Logins.APPLE, request => request.IdentityToken, create: false);
        // Time is null if there is no copy, so the game can ask before it offers to go on from
        // one.
        MapRescue(routes, "FindCopy", (_, player) => new { rescue.FindCopy(player)?.Time });
        MapRescue(routes, "GoOnFromCopy", rescue.GoOn);
        Map<LoginRequest>(routes, "LinkFacebook", (player, request) => Link(player, Logins.FACEBOOK, request.AccessToken));
        Map<LoginRequest>(routes, "LinkApple", (player, request) => Link(player, Logins.APPLE, request.IdentityToken));
        Map<NamesRequest>(routes, "GetStatistics", (player, request) => Statistics(player, request.Names));
        Map<NamesRequest>(routes, "GetInventory", (player, _) => Inventory(player));
        // The catalog doesn't depend on the player or the names in the request, but the call still
        // needs a valid ticket.
        Map<NamesRequest>(routes, "GetCatalog", (_, _) => features.Get<Catalog>().Items);
        // Without an id, the caller's own profile is meant. The id isn't looked up, so an unknown
        // one comes back unchanged.
        Map<ProfileRequest>(routes, "GetProfile", (player, request) => Profile(request.PlayerId ?? player.Id));
        // This ends in DeveloperCalls, which refuses unless the server was started for developers.
        Map<ContainerRequest>(routes, "OpenContainer", Open);
        Map<PageAnswer>(routes, "AnswerPage", Answer);
        // The game reads title data before it logs in.
        Map(routes, "GetTitleData", async context => Texts((await Http.Read<TitleDataRequest>(context)).Keys));
    }

    private void MapLogin(IEndpointRouteBuilder routes, string call, string kind, Func<LoginRequest, string?> secret, bool create) =>
        Map(routes, call, async context =>
        {
            // There is no ticket yet, so the gate gets a function that finds the player's id from
            // the secret in the request.
            LoginRequest request = await gate.ReadWithKey<LoginRequest>(context, (store, shown) => Logins.FindId(store, kind, secret(shown)));
            var arrival = new Arrival(callers.Find(context), request.Inviter, request.Proof);
            return await database.Run(store => LogIn(store, kind, secret(request), create, arrival), Logins.LineOf(kind, secret(request)));
        });

    /// <summary>Maps a call for players whose login was refused because their stored data is damaged.</summary>
    private void MapRescue(IEndpointRouteBuilder routes, string call, Func<Store, string, object> answer) => Map(routes, call, async context =>
    {
        LoginRequest request = await gate.ReadWithKey<LoginRequest>(context, FindDamaged);
        // The player is looked up again inside the database call, since the damage may have been
        // dealt with after the key was read. The call is then refused instead of working on a
        // healthy player.
        return await database.Run(store => answer(store, FindDamaged(store, request) ?? throw Refusal.NotNow("Nothing is damaged")));
    });

    /// <summary>
    /// Without an access token, the device id is taken as the secret. Returns null unless the
    /// secret passes the check, leads to a player and that player is listed as damaged, so healthy
    /// players can't be rescued by mistake.
    /// </summary>
    private string? FindDamaged(Store store, LoginRequest request)
    {
        (string kind, string? secret) = request.AccessToken == null ? (Logins.DEVICE, request.DeviceId) : (Logins.FACEBOOK, request.AccessToken);
        return logins.IsChecked(kind, secret) && Logins.FindId(store, kind, secret) is { } id && store.DamagedPlayers.Contains(id) ? id : null;
    }

    private void Map<T>(IEndpointRouteBuilder routes, string call, Func<PlayerSession, T, object> answer) => Map(routes, call, async context =>
    {
        // Only tickets of the hosted kind, as LogIn issues them, are asked for here. The body is
        // read before the gate is entered, so the handler itself never waits for the network.
        Token token = tokens.Read(context.Request.Headers["X-Session-Ticket"], Token.HOSTED);
        T request = await Http.Read<T>(context);
        return await gate.Enter(token, player => answer(player, request));
    });

    /// <summary>
    /// The answer is complete before anything is written, so a refusal can still set the status.
    /// Only a Refusal becomes a 400 with its number and message; other exceptions pass through.
    /// </summary>
    private static void Map(IEndpointRouteBuilder routes, string call, Func<HttpContext, Task<object>> answer) =>
        routes.MapPost($"/hosted/{call}", async context =>
        {
            try
            {
                await Http.Write(context, await answer(context));
            }
            catch (Refusal refusal)
            {
                await Http.Write(context, new { number = refusal.Code, message = refusal.Message }, StatusCodes.Status400BadRequest);
            }
        });

    /// <summary>
    /// Runs within the database call of MapLogin. The reply carries statistics, read-only data and
    /// balances at once, so the game needs no further calls for them after the login.
    /// </summary>
    private object LogIn(Store store, string kind, string? secret, bool create, Arrival arrival)
    {
        (PlayerSession player, bool isNew) = logins.Enter(store, kind, secret, create, arrival: arrival) ?? throw Refusal.NotFound("User not found");
        return new
        {
            PlayerId = player.Id,
            SessionTicket = tokens.Issue(player, Guid.NewGuid().ToString("N"), Token.HOSTED, []),
            // The game starts the tutorial for newly created players, and hangs if the content has none.
            NewlyCreated = isNew && features.Get<Content>().Get<NewPlayerFile>("new-player").Tutorial,
            Created = player.Created.UtcDateTime,
            Statistics = Statistics(player, null),
            Profile = Profile(player.Id),
            ReadOnlyData = player.ReadOnlyData.All(),
            VirtualCurrency = player.Balances.All(),
        };
    }

    /// <summary>
    /// Link, like Answer and Open, has nothing to report, but the route must write some result, so
    /// it returns an empty object.
    /// </summary>
    private object Link(PlayerSession player, string kind, string? secret)
    {
        logins.Link(player, kind, secret);
        return new { };
    }

    private object Answer(PlayerSession player, PageAnswer answer)
    {
        pages.Answer(player, answer.Id, answer.IsConfirmed);
        return new { };
    }

    private object Open(PlayerSession player, ContainerRequest request)
    {
        features.Get<DeveloperCalls>().OpenContainer(player, request.ContainerItemId);
        return new { };
    }

    /// <summary>
    /// Keys without a text are left out of the reply, not refused.
    /// </summary>
    private object Texts(string[] keys) => features.Get<TitleData>().Texts.Where(text => keys.Contains(text.Key)).ToDictionary();

    /// <summary>
    /// Null names mean all statistics, as the login wants them, while an empty array gives none.
    /// Values are stored as long but sent as int, so they are clamped: 3,000,000,000 becomes
    /// 2,147,483,647, where a plain cast could wrap to a negative number.
    /// </summary>
    private static object Statistics(PlayerSession player, string[]? names) => player.Statistics.All()
        .Where(statistic => names == null || names.Contains(statistic.Key))
        .Select(statistic => new { Name = statistic.Key, Value = (int)Math.Clamp(statistic.Value, int.MinValue, int.MaxValue) });

    /// <summary>
    /// Items are stored under their instance ids. The keys can be dropped here because each item
    /// carries its own id.
    /// </summary>
    private static object Inventory(PlayerSession player) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE).Values;

    // The server doesn't locate players, so Locations is empty.
    private static object Profile(string player) => new { PlayerId = player, Locations = Array.Empty<object>() };

    /// <param name="Inviter">The player whose link has led to the game. The proof is from that link.</param>
    private sealed record LoginRequest(
        string? DeviceId = null, string? AccessToken = null, string? IdentityToken = null, string? Inviter = null, string? Proof = null);

    /// <summary>
    /// Shared by three calls, of which only GetStatistics looks at the names.
    /// </summary>
    private sealed record NamesRequest(string[]? Names = null);

    private sealed record TitleDataRequest(string[] Keys);

    private sealed record PageAnswer(string Id, bool IsConfirmed);

    private sealed record ContainerRequest(string ContainerItemId);

    /// <summary>
    /// A missing PlayerId stands for the caller.
    /// </summary>
    private sealed record ProfileRequest(string? PlayerId = null);
}
