/*
 * Serves listing and deleting on one route: each handler reads the query string first, then works
 * on the player that the gate hands it, and answers in JSON.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Lists the notifications that a game has missed while it wasn't connected.</summary>
internal sealed class NotificationEndpoints(Gate gate, Notifications notifications) : IEndpoints
{
    private const int MAX_LISTED = 100;

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/v2/notification", List);
        routes.MapDelete("/v2/notification", Delete);
    }

    private async Task List(HttpContext context)
    {
        IQueryCollection query = context.Request.Query;
        int limit = Number(query["limit"], MAX_LISTED);
        // A limit of 0 or 101 is refused, not clamped; a missing one has already become 100.
        if (limit is < 1 or > MAX_LISTED)
            throw Refusal.Invalid($"The limit must be 1 to {MAX_LISTED}");
        int cursor = Number(query["cacheable_cursor"], 0);

        List<Notification> notes = await gate.Enter(context, player => notifications.List(player, cursor, limit));
        // The last listed id is the next cursor. With no notes, cursor 7 comes back as "7", so the
        // game keeps its place.
        await Http.Write(context, new { notifications = notes, cacheable_cursor = notes.LastOrDefault()?.Id ?? cursor.ToString() });
    }

    private async Task Delete(HttpContext context)
    {
        // Repeated keys add up: "ids=3&ids=5" gives two ids. Without any, nothing is deleted and
        // the answer is the same.
        string?[] ids = [.. context.Request.Query["ids"]];
        await gate.Enter(context, player =>
        {
            foreach (string? id in ids)
                notifications.Delete(player, id ?? "");
            return true;
        });
        await Http.Write(context, new { });
    }

    /// <summary>
    /// Only a missing or empty text gets the default; "abc" is refused.
    /// </summary>
    private static int Number(string? text, int absent) =>
        string.IsNullOrEmpty(text) ? absent : int.TryParse(text, out int number) ? number : throw Refusal.Invalid("A number can't be read");
}
