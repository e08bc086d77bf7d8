using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Takes what the game reports about itself, and keeps none of it.</summary>
internal sealed class AnalyticsEndpoints(Gate gate) : IEndpoints
{
    /// <summary>Hears the body of each report as it arrives.</summary>
    public event Action<string>? OnReceived;

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/v2/event", async context =>
        {
            await gate.Enter(context, _ => true);
            await Receive(context);
        });
        // Sent before the player has agreed to anything, so without a login.
        routes.MapPost("/api/event/anonymous", Receive);
    }

    private async Task Receive(HttpContext context)
    {
        OnReceived?.Invoke(await Http.ReadText(context));
        await Http.Write(context, new { });
    }
}
