using System.Net;
using Kestrane.Stage;
using Nakama;
using HttpRequestAdapter = Kestrane.Tolvik.Transport.HttpRequestAdapter;

namespace Kestrane.Tests.Backend;

public class HttpRequestAdapterShould
{
    [Fact]
    public void CarryTheLibrarysCallsAndLogNoTokens()
    {
        using var game = new PlayedGame();
        var log = new Log();
        IHttpAdapter adapter = HttpRequestAdapter.WithGzip(decompression: true, compression: true);
        adapter.Logger = log;
        var client = new Nakama.Client("http", game.Server.Address.Host, game.Server.Address.Port, game.Server.Key, adapter) { Logger = log };

        ISession session = Await(game, client.AuthenticateDeviceAsync("somebody else's device"));
        Assert.NotEmpty(Await(game, client.RpcAsync(session, "GetServerTime")).Payload);
        Assert.Contains("Received: status=OK, contents='{\"", log.Text, StringComparison.Ordinal);
        Assert.DoesNotContain(session.AuthToken, log.Text, StringComparison.Ordinal);
        Assert.DoesNotContain(session.RefreshToken, log.Text, StringComparison.Ordinal);

        var refusal = Assert.Throws<ApiResponseException>(() => Await(game, client.RpcAsync(session, "NoSuchCall")));
        Assert.Equal((404, 5, "The procedure doesn't exist"), (refusal.StatusCode, refusal.GrpcStatusCode, refusal.Message));
    }

    [Theory]
    [InlineData(404, """{"message":"Not here","code":5}""", 404, 5, "Not here", false)]
    [InlineData(503, """{"error":"Busy"}""", 503, -1, "", true)]
    [InlineData(400, "<h1>Bad request</h1>", -1, -1, "<h1>Bad request</h1>", true)]
    [InlineData(400, "", -1, -1, "", true)]
    public async Task SayWhatARefusalMeans(int status, string body, long expectedStatus, int expectedCode, string message, bool isTransient)
    {
        var adapter = new HttpRequestAdapter(new HttpClient(new Answering(_ => new((HttpStatusCode)status) { Content = new StringContent(body) })));
        var refusal = await Assert.ThrowsAsync<ApiResponseException>(() => Send(adapter));

        Assert.Equal((expectedStatus, expectedCode, message), (refusal.StatusCode, refusal.GrpcStatusCode, refusal.Message));
        Assert.Equal(isTransient, adapter.TransientExceptionDelegate(refusal));
    }

    [Fact]
    public async Task SendHeadersOfTheContentWithTheContent()
    {
        string seen = "";
        var adapter = new HttpRequestAdapter(new HttpClient(new Answering(request =>
        {
            seen = $"{request.Content!.Headers.ContentType} {string.Join(", ", request.Headers.GetValues("X-Mark"))} {request.Headers.Accept}";
            return new HttpResponseMessage();
        })));

        Assert.Equal("", await Send(adapter));
        Assert.Equal("text/plain here application/json", seen);
    }

    [Fact]
    public async Task GiveUpWhenTimedOutOrCancelled()
    {
        var adapter = new HttpRequestAdapter(new HttpClient(new Answering(null)));
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Send(adapter, seconds: 0));
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Send(adapter, cancellation: new CancellationToken(canceled: true)));
    }

    private static Task<string> Send(HttpRequestAdapter adapter, int seconds = 30, CancellationToken? cancellation = null)
    {
        Dictionary<string, string> headers = new() { ["Content-Type"] = "text/plain", ["X-Mark"] = "here" };
        return adapter.SendAsync("POST", new Uri("http://127.0.0.1/"), headers, [1], seconds, cancellation);
    }

    private static T Await<T>(HeadlessGame game, Task<T> call)
    {
        game.Host.HoldClockFor(call);
        return game.Await(call);
    }

    /// <summary>Answers each request; without an answer, the request never ends.</summary>
    private sealed class Answering(Func<HttpRequestMessage, HttpResponseMessage>? answer) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (answer == null)
                await Task.Delay(Timeout.InfiniteTimeSpan, TimeProvider.System, cancellationToken);
            return answer!(request);
        }
    }

    private sealed class Log : ILogger
    {
        private readonly List<string> lines = [];

        public string Text => string.Join('\n', lines);

        public void DebugFormat(string format, params object[] args) { }
        public void ErrorFormat(string format, params object[] args) { }
        public void WarnFormat(string format, params object[] args) { }
        public void InfoFormat(string format, params object[] args) => lines.Add(string.Format(null, format, args));
    }
}
