using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Receives the calls of procedures.</summary>
internal sealed class ProcedureEndpoint(Gate gate, Procedures procedures, Crowd crowd) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapMethods("/v2/rpc/{id}", ["GET", "POST"], Call);

    private async Task Call(HttpContext context)
    {
        Token token = gate.ReadToken(context);
        string id = (string)context.Request.RouteValues["id"]!;
        string payload = Unwrap(await Http.ReadText(context));
        string key = context.Request.Headers["Idempotency-Key"].ToString();

        Answer answer = await crowd.Join(
            token.Player, () => gate.Enter(token, player => crowd.Measure(player.Id, () => procedures.Run(player, id, payload, key))));
        if (answer.Status == 200)
            await Http.Write(context, new { id, payload = answer.Text });
        else
            await Http.WriteError(context, answer.Status, answer.Code, answer.Text);
    }

    // The game's library sends the JSON text inside a JSON string. For a call without a payload, it sends no body.
    private static string Unwrap(string body)
    {
        if (body.Length == 0)
            return "";
        try
        {
            return JsonSerializer.Deserialize<string>(body) ?? "";
        }
        catch (JsonException)
        {
            throw Refusal.Invalid("The payload isn't a JSON string");
        }
    }
}
