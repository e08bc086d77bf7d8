using System.Net.Http;
using System.Text;
using Brumedo.Http;
using Kestrane.EventHost;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using HttpMethod = Brumedo.Http.HttpMethod;
using HttpRequest = Brumedo.Http.HttpRequest;

namespace Kestrane.Services.Tests;

/// <summary>Tests both transports against a real server on this machine.</summary>
public sealed class TransportsShould : IAsyncLifetime
{
    private WebApplication server = null!;
    private string url = "";

    public async ValueTask InitializeAsync()
    {
        server = LocalServer.Create();
        server.Map("/echo", Echo);
        server.Map("/away", (HttpContext context) => context.Response.Redirect($"{url.Replace("127.0.0.1", "localhost")}/echo"));
        server.Map("/status", (HttpContext context) => { context.Response.StatusCode = 418; });
        server.Map("/damaged", async (HttpContext context) =>
        {
            context.Response.Headers.ContentEncoding = "gzip";
            await context.Response.WriteAsync("This isn't packed at all.");
        });
        server.Map("/silence", (HttpContext context) => Task.Delay(Timeout.InfiniteTimeSpan, TimeProvider.System, context.RequestAborted));
        await server.StartAsync();
        url = server.Urls.Single();
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    public static TheoryData<bool> Ways => [true, false];

    [Theory]
    [MemberData(nameof(Ways))]
    public async Task SendMethodHeadersAndBody(bool isEngineWay)
    {
        using IHttpService service = Build(isEngineWay);
        HttpRequest request = new HttpRequest(HttpMethod.Patch, $"{url}/echo").WithJsonContent("{\"a\":\"ë\"}")
            .AddHeader("Cookie", "a=1").AddHeader("Content-Encoding", "identity");
        request.Content!.UseContentMd5Header = true;

        string echo = (await service.GetStringResponseAsync(request)).Content;

        Assert.Contains("PATCH", echo);
        Assert.Contains("Cookie: a=1\n", echo);
        Assert.Contains("Content-Encoding: identity\n", echo);
        Assert.Contains($"Content-MD5: {request.Content.ComputeContentMd5HashInBase64String()}\n", echo);
        Assert.Contains("application/json", echo);
        Assert.EndsWith("{\"a\":\"ë\"}", echo);
        Assert.True(request.ContainsHeader("Content-Encoding"), "The request should be unchanged, so that it can be sent again.");
    }

    [Theory]
    [MemberData(nameof(Ways))]
    public async Task AnswerWithEveryStatus(bool isEngineWay)
    {
        using IHttpService service = Build(isEngineWay);
        using HttpContentResponse response = await service.SendRequestAsync(new HttpRequest(HttpMethod.Get, $"{url}/status"));
        Assert.Equal(418, response.StatusCode);
        Assert.Equal("", await response.ReadContentAsStringAsync());
        await Assert.ThrowsAsync<InvalidOperationException>(response.ReadContentAsBytesAsync);
    }

    [Theory]
    [MemberData(nameof(Ways))]
    public async Task SendTheLoginToNoOtherHost(bool isEngineWay)
    {
        using IHttpService service = Build(isEngineWay);
        string echo = (await service.GetStringResponseAsync(new HttpRequest(HttpMethod.Post, $"{url}/away")
            .WithTextContent("secret").AddHeader("Cookie", "accessToken=1").AddHeader("studioCode", "a"))).Content;

        Assert.StartsWith("GET", echo);
        Assert.Contains("studioCode: a", echo);
        Assert.DoesNotContain("accessToken", echo);
        Assert.DoesNotContain("secret", echo);
    }

    [Theory]
    [MemberData(nameof(Ways))]
    public async Task ReportAMissingAnswer(bool isEngineWay)
    {
        using IHttpService service = Build(isEngineWay);
        await Assert.ThrowsAsync<NoResponseException>(() => service.GetStringResponseAsync(new HttpRequest(HttpMethod.Get, "http://127.0.0.1:1/")));
        await Assert.ThrowsAsync<NoResponseException>(() => service.GetStringResponseAsync(new HttpRequest(HttpMethod.Get, $"{url}/damaged")));
        await Assert.ThrowsAsync<NoResponseException>(() =>
            service.GetStringResponseAsync(new HttpRequest(HttpMethod.Get, $"{url}/silence") { Timeout = TimeSpan.FromSeconds(1.9) }));
    }

    [Fact]
    public async Task SendTheLastValueOfEachHeader()
    {
        using IHttpService service = new UwrHttpServiceBuilder().DefaultHeader("a", "1").DefaultHeader("a", "2").DefaultHeader("b", "3")
            .DefaultHeader("B", "5").DefaultHeader("Accept-Encoding", "br").UserAgent("game").DisableCaching().Build();
        string echo = (await service.GetStringResponseAsync(new HttpRequest(HttpMethod.Get, $"{url}/echo")
            .AddHeader("Cookie", "old").AddHeader("Cookie", "new").AddHeader("b", "4").WithTextContent("no body for GET"))).Content;

        Assert.Contains("a: 1,2\n", echo);
        Assert.Contains("b: 4\n", echo);
        Assert.Contains("Cookie: new\n", echo);
        Assert.Contains("Accept-Encoding: gzip, deflate\n", echo);
        Assert.Contains("User-Agent: game\n", echo);
        Assert.Contains("Cache-Control: no-store\n", echo);
        Assert.DoesNotContain("no body", echo);
    }

    [Theory]
    [MemberData(nameof(Ways))]
    public async Task RefuseHeadersWithLineBreaks(bool isEngineWay)
    {
        using IHttpService service = Build(isEngineWay);
        await Assert.ThrowsAnyAsync<Exception>(() => service.GetStringResponseAsync(
            new HttpRequest(HttpMethod.Get, $"{url}/echo").AddHeader("a", "1\r\nCookie: stolen")));
    }

    [Fact]
    public async Task StartOnTheThreadThatMadeTheBuilder()
    {
        QueuedContext ui = new();
        IHttpService service = null!;
        ui.RunAll(() => service = new UwrHttpServiceBuilder().Build());
        Task<HttpResponseWithStringContent> call = null!;
        ui.RunAll(() => call = service.GetStringResponseAsync(new HttpRequest(HttpMethod.Get, $"{url}/echo")));
        while (!call.IsCompleted)
        {
            ui.RunAll(() => { });
            await Task.Yield();
        }

        HttpResponseWithStringContent response = await call;
        Assert.Equal(200, response.StatusCode);
        Assert.True(response.TryGetHeader("X-LIST", out IReadOnlyCollection<string>? values));
        Assert.Equal(["1", " 2"], values);
        service.Dispose();
        await Assert.ThrowsAsync<ObjectDisposedException>(() => service.SendRequestAsync(new HttpRequest(HttpMethod.Get, url)));
    }

    private static IHttpService Build(bool isEngineWay) =>
        (isEngineWay ? new UwrHttpServiceBuilder() : (HttpServiceBuilder)new NetHttpServiceBuilder()).Build();

    private static async Task Echo(HttpContext context)
    {
        context.Response.Headers["x-list"] = "1, 2";
        StringBuilder echo = new($"{context.Request.Method}\n");
        foreach (var header in context.Request.Headers)
            echo.Append($"{header.Key}: {header.Value}\n");
        using StreamReader body = new(context.Request.Body);
        await context.Response.WriteAsync(echo.Append(await body.ReadToEndAsync()).ToString());
    }
}
