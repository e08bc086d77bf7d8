using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Answers every failure with a body that the game's library can read. Without one, the library itself throws.</summary>
internal sealed class Errors(ILogger<Errors> log)
{
    /// <summary>The route parameter that holds a secret. Paths with it aren't logged.</summary>
    public const string SECRET = "secret";

    public async Task Catch(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
            if (context.Response is { HasStarted: false, StatusCode: >= 400, ContentLength: null })
                await Write(context, context.Response.StatusCode, "There is nothing here");
        }
        catch (Refusal refusal)
        {
            await Http.WriteError(context, refusal.HttpStatus, refusal.Code, refusal.Message);
        }
        catch (BadHttpRequestException exception)
        {
            await Write(context, exception.StatusCode, exception.StatusCode == 413 ? "The request is too large" : "The request can't be read");
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // The caller has disconnected, so there is no one to answer.
        }
        catch (Exception exception) when (!context.Response.HasStarted)
        {
            log.LogError(exception, "{Method} {Path} failed", context.Request.Method, Name(context));
            await Http.WriteError(context, 500, Refusal.INTERNAL, "Internal server error");
        }
    }

    /// <summary>
    /// The path, to name the call in logs. The query and the body may hold tokens, so they aren't logged, nor is a path with a secret.
    /// </summary>
    private static string? Name(HttpContext context) =>
        context.GetEndpoint() is RouteEndpoint { RoutePattern: var pattern } && pattern.GetParameter(SECRET) != null
            ? pattern.RawText : context.Request.Path;

    private static Task Write(HttpContext context, int status, string message) =>
        Http.WriteError(context, status, status == 404 ? 5 : 3, message);
}
