using System.Collections.Concurrent;
using System.Net;
using System.Net.WebSockets;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tests.Loyalty;
using Kestrane.Tolvik;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Kestrane.Tests.Backend;

/// <summary>A proxy, or whoever answers in the server's place, can send a request on to any host.</summary>
public sealed class RedirectsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Client).Assembly) { ExpectsErrors = true };
    private readonly ConcurrentQueue<string> strayed = [];
    private readonly WebApplication hosts;
    private readonly Uri gate;

    public RedirectsShould()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        hosts = builder.Build();
        hosts.Urls.Add("http://127.0.0.1:0");
        hosts.Urls.Add("http://127.0.0.1:0");
        hosts.Run(Answer);
        Task.Run(() => hosts.StartAsync()).GetAwaiter().GetResult();
        gate = new Uri(hosts.Urls.First());
    }

    public void Dispose()
    {
        game.Dispose();
        Task.Run(async () => await hosts.DisposeAsync()).GetAwaiter().GetResult();
    }

    [Fact]
    public void TakeNoLoginAlong()
    {
        using var client = new Client("furrowmint", gate.Host, gate.Port, "key", forceSSL: false, game.Host);
        bool isLost = false;
        client.OnNetwrokConnectionUnreachable += () => isLost = true;
        client.AnonymousLogin("device").Forget("Logging in");
        game.RunUntil(() => isLost, 60f);
        Assert.Empty(strayed);
    }

    [Fact]
    public void TakeNoOpenConnectionAlong()
    {
        var line = new SocketLine(TimeSpan.FromMinutes(1), TimeSpan.FromMinutes(1), 1000);
        Assert.Throws<WebSocketException>(() => game.Await(line.ConnectAsync(new Uri($"ws://{gate.Authority}/ws?token=secret"), 10)));
        Assert.Empty(strayed);
    }

    [Fact]
    public void TakeNoPassphraseAlong()
    {
        using var signIn = new AccountSignIn(gate, "key", "device", new NoProtectedStore()) { Window = new FilledWindow() };
        Assert.False(game.Await(signIn.LogIn([])));
        Assert.Empty(strayed);
    }

    [Fact]
    public void TakeNothingAlongThatIsPosted()
    {
        using var web = new WebRequests(game.Host);
        string address = new Uri(gate, "picture").AbsoluteUri;
        Assert.Throws<WebRequestException>(() => game.Await(web.SendPostWebRequest<string>(address, new { token = "secret" })));
        Assert.Empty(strayed);

        // Pictures may have moved.
        Assert.Equal("{}"u8, game.Await(web.LoadFile(address)));
        Assert.Equal(["/picture"], strayed);
    }

    [Fact]
    public void TakeNoMemberOfTheLoyaltyProgramAlong()
    {
        const string PROGRAM = "/public/loyalty";
        var network = new FaultyNetwork();
        network.Answer = request =>
        {
            if (request.RequestUri!.AbsolutePath.StartsWith(PROGRAM, StringComparison.Ordinal))
                request.RequestUri = new Uri(gate, request.RequestUri.AbsolutePath);
            return null;
        };
        using LoyaltyBoard board = new(isKnown: true, network: network) { ExpectsErrors = true };
        board.RunUntil(() => network.Requests.Any(request => request.Path.StartsWith(PROGRAM, StringComparison.Ordinal)));
        board.Run(2f);
        Assert.Empty(strayed);
    }

    private async Task Answer(HttpContext call)
    {
        if (call.Connection.LocalPort == gate.Port)
        {
            call.Response.StatusCode = (int)HttpStatusCode.TemporaryRedirect;
            call.Response.Headers.Location = new Uri(new Uri(hosts.Urls.Last()), call.Request.Path).AbsoluteUri;
            return;
        }

        strayed.Enqueue(call.Request.Path);
        await call.Response.WriteAsync("{}");
    }

    private sealed class FilledWindow : IAccountWindow
    {
        public async Task SignIn(Func<string, string, bool, Task<string?>> send) => await send("Ada", "seven grey herons", false);
        public Task ChangePassphrase(string name, Func<string, Task<string?>> send) => Task.CompletedTask;
    }
}
