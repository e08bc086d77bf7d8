using System.Collections.Concurrent;
using System.Net;
using System.Text;

namespace Kestrane.Tests.Account;

/// <summary>Refuses requests on their way to the server, as long as it is told to.</summary>
internal sealed class BrokenRoad
{
    /// <summary>How the paths begin that fail.</summary>
    public string? Path { get; set; }

    /// <summary>The paths of all requests that have begun.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public HttpMessageHandler Wrap(HttpMessageHandler inner) => new Handler(this, inner);

    private sealed class Handler(BrokenRoad road, HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            road.Requests.Enqueue(request.RequestUri!.AbsolutePath);
            if (road.Path is not { } path || !request.RequestUri.AbsolutePath.StartsWith(path, StringComparison.Ordinal))
                return base.SendAsync(request, cancellation);

            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound)
            {
                Content = new StringContent("""{"code":5,"message":"Not here","number":5}""", Encoding.UTF8, "application/json")
            });
        }
    }
}
