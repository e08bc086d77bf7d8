using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Accepts the game's analytics and doesn't store them.</summary>
internal sealed class AnalyticsEndpoints(Gate gate) : IEndpoints
{
    /// <summary>Raised with the body of each report.</summary>
    public event Action<string>? OnReceived;

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/v2/event", async context =>
        {
            await gate.Enter(context, _ => true);
            await Receive(context);
        });
        // The game sends these before the player has agreed to anything, so there is no login yet.
        routes.MapPost("/api/event/anonymous", Receive);
    }

    private async Task Receive(HttpContext context)
    {
        OnReceived?.Invoke(await Http.ReadText(context));
        await Http.Write(context, new { });
    }
}
