/*
 * Upgrades requests on "/ws" to web sockets and keeps each one registered for as long as it runs.
 * Connect checks the token, adds the connection to the shared list, and then waits in Run while
 * SocketMessages answers what arrives. When the socket ends, the connection leaves its matches and
 * the list, and the player's last one also saves when they were last active.
 */
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Opens the sockets by which the server can send messages to games.</summary>
internal sealed class SocketEndpoint(
    Tokens tokens, Gate gate, Database database, Connections connections, Matches matches, Notifications notifications,
    SocketMessages messages, Departures departures, IHostApplicationLifetime lifetime, ILogger<SocketEndpoint> log) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/ws", Connect);

    private async Task Connect(HttpContext context)
    {
        if (!context.WebSockets.IsWebSocketRequest)
            throw Refusal.Invalid("This address takes web sockets only");

        // The check comes before the upgrade, because a refusal can only be sent as an HTTP status
        // until then.
        Token token = await Check(context);
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        var connection = new Connection(token, socket);
        connections.Add(connection);
        if (string.Equals(context.Request.Query["status"], "true", StringComparison.OrdinalIgnoreCase))
            connections.SetStatus(connection, "");
        // The list already holds the new connection, but it never counts as being on another
        // device than itself.
        notifications.SendLoggedInElsewhere(connections.Of(token.Player).Where(other => other.IsOnAnotherDevice(connection)));

        try
        {
            await connection.Run(message => messages.Handle(connection, message), lifetime.ApplicationStopping);
        }
        finally
        {
            // Matches come first, because Remove clears the status, which the leave messages to
            // other members still carry.
            matches.LeaveAll(connection);
            if (connections.Remove(connection))
                await SaveLastSeen(token.Player);
        }
    }

    /// <summary>
    /// A failure is only logged, as the socket has ended and nobody waits for the result.
    /// </summary>
    private async Task SaveLastSeen(string player)
    {
        try
        {
            await database.Run(store => departures.Leave(new PlayerSession(store, player)), player);
        }
        catch (Exception failure)
        {
            // During a shutdown, the database may be closed already.
            if (!lifetime.ApplicationStopping.IsCancellationRequested)
                log.LogWarning("The time at which a player left isn't saved. {Problem}", failure.Message);
        }
    }

    private async Task<Token> Check(HttpContext context)
    {
        try
        {
            Token token = tokens.Read(context.Request.Query["token"], Token.ENTER);
            return await gate.Enter(token, _ => token);
        }
        catch (Refusal refusal)
        {
            // The game's library only shows the status line of a refused upgrade.
            context.Features.GetRequiredFeature<IHttpResponseFeature>().ReasonPhrase = refusal.Message;
            throw;
        }
    }
}
