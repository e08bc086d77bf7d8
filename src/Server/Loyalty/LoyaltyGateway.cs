using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>The API of the loyalty program for the game, which accepts only status 200 as a success and retries calls without an answer.</summary>
internal sealed class LoyaltyGateway(TitleData titleData, Database database, Features features) : IEndpoints
{
    private const string LOGIN = "/public/loyalty", STUDIO = "/studio/tallowbeak";

    private static readonly JsonSerializerOptions options = new(Json.Options) { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    /// <summary>Raised for each batch of the event stream, with an event on each line.</summary>
    public event Action<string>? OnReceived;

    // Created on first use: most servers never need them.
    private LoyaltyLogins Logins => features.Get<LoyaltyLogins>();
    private Members Members => features.Get<Members>();

    /// <summary>
    /// Whether the loyalty program is enabled. If not, its endpoints aren't mapped, because a handoff needs no login and is stored.
    /// </summary>
    public static bool IsOn(TitleData titleData) => titleData.Read<bool>("loyalty_points_enabled");

    public void Map(IEndpointRouteBuilder routes)
    {
        if (!IsOn(titleData))
            return;

        routes.MapPost($"{LOGIN}/auth-api/v1/handoffs", context => Answer(context, store => Logins.Begin(store)));
        routes.MapPost($"{LOGIN}/auth-api/v1/handoffs/{{{Errors.SECRET}}}/establish-session",
            context => Answer(context, store => Logins.Enter(store, (string)context.Request.RouteValues[Errors.SECRET]!)));
        routes.MapPost($"{LOGIN}/auth/refresh-tokens",
            context => Answer(context, store => Logins.Renew(store, context.Request.Cookies["authToken"])));

        routes.MapGet($"{STUDIO}/loyalty-program/public/user-api/v1/users/{{id}}", context => AnswerMember(context, player =>
            player.Id == (string)context.Request.RouteValues["id"]! ? Members.GetStatus(player)
                : throw new Refusal(403, 7, "The status belongs to another player")));
        routes.MapGet($"{STUDIO}/public/notifications-api/v1/notifications/unread",
            context => AnswerMember(context, player => new { notifications = Members.GetUnread(player) }));
        routes.MapGet($"{STUDIO}/public/notifications-api/v1/notifications/unread-count",
            context => AnswerMember(context, player => new { unreadCount = Members.GetUnread(player).Count }));

        // The program's event stream is accepted and not stored.
        routes.MapPost($"{STUDIO}/loyalty/client-event-stream/events/file", async context =>
        {
            string events = await Http.ReadText(context);
            await database.Run(store => Logins.Check(store, context.Request.Cookies["accessToken"]));
            OnReceived?.Invoke(events);

            // Games read these by their exact names.
            await context.Response.WriteAsJsonAsync(new { Result = "OK", IpCountry = "", Details = "" }, Json.Options);
        });
    }

    public static Task Write(HttpContext context, object value) => context.Response.WriteAsJsonAsync(value, value.GetType(), options);

    private Task AnswerMember(HttpContext context, Func<PlayerSession, object> work) =>
        Answer(context, store => work(Logins.Check(store, context.Request.Cookies["accessToken"])));

    private async Task Answer(HttpContext context, Func<Store, object> work) => await Write(context, await database.Run(work));
}
