using System.Collections.Concurrent;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Kestrane.EventHost;

/// <summary>A server on this machine that collects events, and recognises a batch that is sent again.</summary>
public sealed class EventEndpoint : IAsyncDisposable
{
    private readonly WebApplication app;
    private readonly ConcurrentDictionary<string, bool> known = [];
    private readonly ConcurrentQueue<string> lines = [];

    private EventEndpoint(WebApplication app) => this.app = app;

    public string Url => app.Urls.Single();

    /// <summary>The received events, in their order.</summary>
    public IReadOnlyCollection<string> Lines => lines;

    /// <summary>The number of received batches, including repeated and refused ones.</summary>
    public int Requests { get; private set; }

    /// <summary>The number of batches that the server had received before.</summary>
    public int Repeats { get; private set; }

    /// <summary>Called for each batch. If it returns true, it has answered the batch itself.</summary>
    public Func<HttpContext, Task<bool>>? Interfere { get; set; }

    /// <summary>Called for each accepted batch. If it returns true, the sender gets no answer.</summary>
    public Func<bool> LoseReply { get; set; } = () => false;

    public static async Task<EventEndpoint> Start()
    {
        WebApplication app = LocalServer.Create();
        EventEndpoint endpoint = new(app);
        app.MapPost("/events/file", endpoint.Take);
        await app.StartAsync();
        return endpoint;
    }

    public ValueTask DisposeAsync() => app.DisposeAsync();

    private async Task Take(HttpContext context)
    {
        Requests++;
        using StreamReader reader = new(context.Request.Body, Encoding.UTF8);
        string body = await reader.ReadToEndAsync();
        if (Interfere is not null && await Interfere(context))
            return;

        if (known.TryAdd(context.Request.Headers["Request_Id"].Single()!, true))
        {
            foreach (string line in body.TrimEnd('\n').Split('\n'))
                lines.Enqueue(line);
        }
        else
        {
            Repeats++;
        }

        if (LoseReply())
            context.Abort();
        else
            await context.Response.WriteAsync("""{"Result":"OK","IpCountry":"","Details":""}""");
    }
}
