using System.Collections.Concurrent;
using System.Net;
using System.Text;

namespace Kestrane.Tests.Backend;

/// <summary>Makes requests between the game and the server fail in different ways, and records each request.</summary>
internal sealed class FaultyNetwork
{
    /// <summary>Answers in the server's place; null lets the request through.</summary>
    public Func<HttpRequestMessage, HttpResponseMessage?> Answer { get; set; } = _ => null;

    /// <summary>Requests to paths that begin with this text are refused; null lets all requests through again.</summary>
    public string? RefusedPath
    {
        set => Answer = request => value != null && request.RequestUri!.AbsolutePath.StartsWith(value, StringComparison.Ordinal)
            ? Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""")
            : null;
    }

    /// <summary>The server receives these requests, and never answers.</summary>
    public Func<HttpRequestMessage, bool> Hangs { get; set; } = _ => false;

    /// <summary>The server receives the request, and carries it out when this task has ended.</summary>
    public Func<HttpRequestMessage, Task> WaitsFor { get; set; } = _ => Task.CompletedTask;

    /// <summary>The server has carried out the request, and its answer arrives when this task has ended.</summary>
    public Func<HttpRequestMessage, Task> HoldsAnswer { get; set; } = _ => Task.CompletedTask;

    /// <summary>The server has carried out these requests, but their answers are lost.</summary>
    public Func<HttpRequestMessage, bool> LosesAnswer { get; set; } = _ => false;

    /// <summary>The server has carried out these requests, but their answers arrive unreadable.</summary>
    public Func<HttpRequestMessage, bool> GarblesAnswer { get; set; } = _ => false;

    /// <summary>Changes the text of requests before the server reads them.</summary>
    public Func<string, string>? Change { get; set; }

    public ConcurrentQueue<(string Path, string? Key, string Body)> Requests { get; } = [];

    /// <summary>The server fails over one procedure, for as long as none of the properties above is set anew.</summary>
    /// <param name="isCarriedOut">The server carries the calls out, and only their answers are lost.</param>
    /// <param name="canSay">Whether the server can say afterwards what came of a call.</param>
    public void FailOver(string procedure, bool isCarriedOut, bool canSay)
    {
        LosesAnswer = request => isCarriedOut && request.RequestUri!.Segments[^1] == procedure;
        Answer = request => (!isCarriedOut && request.RequestUri!.Segments[^1] == procedure)
            || (!canSay && request.RequestUri!.Segments[^1] == "SettleCall")
            ? Reply(HttpStatusCode.InternalServerError, """{"code":13,"message":"Internal server error"}""") : null;
    }

    /// <summary>Ends <see cref="FailOver"/>.</summary>
    public void Mend() => (LosesAnswer, Answer) = (_ => false, _ => null);

    public HttpMessageHandler Wrap(HttpMessageHandler inner) => new Handler(this, inner);

    public static HttpResponseMessage Reply(HttpStatusCode status, string body = "{}") =>
        new(status) { Content = new StringContent(body, Encoding.UTF8, "application/json") };

    private sealed class Handler(FaultyNetwork network, HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            string? key = request.Headers.TryGetValues("Idempotency-Key", out IEnumerable<string>? keys) ? keys.Single() : null;
            string body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation);
            network.Requests.Enqueue((request.RequestUri!.AbsolutePath, key, body));

            if (network.Change != null && request.Content != null)
                request.Content = new StringContent(network.Change(body), Encoding.UTF8, "application/json");

            if (network.Answer(request) is { } answer)
                return answer;

            if (network.Hangs(request))
                await Task.Delay(Timeout.InfiniteTimeSpan, TimeProvider.System, cancellation);

            await network.WaitsFor(request).WaitAsync(cancellation);
            HttpResponseMessage response = await base.SendAsync(request, cancellation);
            await network.HoldsAnswer(request).WaitAsync(cancellation);
            bool isGarbled = network.GarblesAnswer(request);
            if (!isGarbled && !network.LosesAnswer(request))
                return response;

            // Otherwise its connection, of which the game has only a few, would stay taken.
            response.Dispose();
            return isGarbled ? Reply(HttpStatusCode.OK, """{"payload":"{"}""") : throw new HttpRequestException("The line was cut");
        }
    }
}
