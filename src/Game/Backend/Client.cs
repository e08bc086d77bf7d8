using System.Diagnostics;
using System.Net;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// Makes all calls to the backend. Each feature adds its calls in its own folder, one method per procedure: <c>public Task&lt;Friend?&gt;
/// AddFriend(string id) => Call&lt;Friend&gt;("AddFriend", new { new_friend_id = id });</c> Calls wait for the network as long as it takes. A
/// refusal is reported, then thrown as <see cref="TolvikException"/> or as the game server's own error.
/// </summary>
public sealed partial class Client : IDisposable
{
    private const int BASE_DELAY = 500;
    private const int MAX_RETRY = 5;
    private const int PROBE_MILLISECONDS = 3000;

    /// <summary>The game's own timeout is used for every call, and the library's is switched off, because that goes by the system's clock.</summary>
    private const int PATIENCE_SECONDS = 15, NEVER_SECONDS = 24 * 3600;

    /// <summary>The number of connections to one host at the same time.</summary>
    private const int MAX_CONNECTIONS = 10;

    public ISession? session { get; private set; }
    public NetworkManager netManager { get; }
    internal HostedAccount Hosted { get; }

    /// <summary>Null until a login has opened the connection.</summary>
    public SocketWrapper? SocketWrapper { get; private set; }
    public bool IsSessionRevoked { get; private set; }

    /// <summary>Calls wait until <see cref="NetworkManager.RetryConnections"/> reaches the server.</summary>
    public event Action? OnNetwrokConnectionUnreachable;

    /// <summary>The player has logged in on another device, or the session has expired. Raised once.</summary>
    public event Action? OnSessionRevoked;

    private readonly Nakama.Client client;
    private readonly Uri baseUri;
    private readonly HttpClient web;
    private readonly HttpClient libraryWeb;
    private readonly GameHost game;
    private readonly CancellationTokenSource disposal = new();

    /// <param name="wrapTransport">Wraps the network transport, for example to simulate faults.</param>
    public Client(string titleId, string host, int port, string key, bool forceSSL, GameHost game,
        Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null)
    {
        this.game = game;

        string scheme = forceSSL ? "https" : "http";
        baseUri = new UriBuilder(scheme, host, port).Uri;
        web = new HttpClient(CreateTransport(wrapTransport)) { BaseAddress = baseUri, Timeout = Timeout.InfiniteTimeSpan };

        libraryWeb = new HttpClient(CreateTransport(wrapTransport)) { Timeout = Timeout.InfiniteTimeSpan };
        client = new Nakama.Client(scheme, host, port, key, new HttpRequestAdapter(libraryWeb))
        {
            // The library's retries would wait by the system's clock. See Attempt.
            GlobalRetryConfiguration = new RetryConfiguration(BASE_DELAY, 0),
            Timeout = NEVER_SECONDS
        };

        unanswered = new UnansweredCalls(Path.Combine(game.App.DataFolder, "unanswered"), game.Clock.Provider);
        Hosted = new HostedAccount(web, titleId, key);
        netManager = new NetworkManager(game.Clock.Provider, game.Luck.For(nameof(NetworkManager)), ProbeServer);
        netManager.OnNetwrokConnectionUnreachable += RaiseUnreachable;
    }

    /// <summary>A flag from the login's session variables.</summary>
    public bool GetSessionVarValue(string key) =>
        session != null && session.Vars.TryGetValue(key, out string? text) && bool.TryParse(text, out bool value) && value;

    public void Dispose()
    {
        netManager.OnNetwrokConnectionUnreachable -= RaiseUnreachable;
        OnNetwrokConnectionUnreachable = null;
        OnSessionRevoked = null;
        disposal.Cancel();
        netManager.Dispose();
        SocketWrapper?.Dispose();
        web.Dispose();
        libraryWeb.Dispose();
    }

    private async Task InitSocketWrapper()
    {
        SocketWrapper?.Dispose();
        SocketWrapper = new SocketWrapper(client, session!, RenewLogin, game);
        SocketWrapper.OnSessionRevoked += HandleSessionRevoked;
        await SocketWrapper.Init();
    }

    private void HandleSessionRevoked()
    {
        if (IsSessionRevoked)
            return;

        IsSessionRevoked = true;
        netManager.MarkSessionRevoked();
        SocketWrapper?.MarkSessionRevoked();
        OnSessionRevoked?.Invoke();
    }

    /// <summary>Returns the duration of a round trip to the server in milliseconds, at least 1; 0 when the server doesn't answer.</summary>
    internal async Task<int> MeasureRoundTrip()
    {
        long start = Stopwatch.GetTimestamp();
        bool isThere = await ProbeServer();
        return isThere ? Math.Max(1, (int)Stopwatch.GetElapsedTime(start).TotalMilliseconds) : 0;
    }

    private async Task<bool> ProbeServer()
    {
        try
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromMilliseconds(PROBE_MILLISECONDS), game.Clock.Provider);
            Task<HttpResponseMessage> probe = web.GetAsync("generate_204", limit.Token);
            game.HoldClockFor(probe);
            using HttpResponseMessage answer = await probe;
            return answer.IsSuccessStatusCode;
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }

    private PatienceHandler CreateTransport(Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport)
    {
        // A proxy from the environment would also get the calls to a server on this machine, and a redirect would take the login to another host.
        var sockets = new SocketsHttpHandler
        {
            UseProxy = false,
            AllowAutoRedirect = false,
            AutomaticDecompression = DecompressionMethods.All,
            MaxConnectionsPerServer = MAX_CONNECTIONS
        };
        return new PatienceHandler(
            TimeSpan.FromSeconds(PATIENCE_SECONDS), game.Clock.Provider, new IdempotencyHandler(wrapTransport?.Invoke(sockets) ?? sockets));
    }

    private void RaiseUnreachable()
    {
        game.Note(netManager.LacksRoom ? "Calls wait until the server has room on its disk" : $"Calls wait until {baseUri} can be reached");
        OnNetwrokConnectionUnreachable?.Invoke();
    }
}
