/*
 * Builds a real loyalty client around a fake clock, gateway, browser and UI thread, and records
 * what it reports by being its metronome. A test creates one, usually calls Begin to log in, and
 * then plays the other side through Gateway, Browser and UiThread. Fake time moves only when the
 * test advances Clock or calls Run or RunUntil. Reports may come from other threads, so the list
 * is guarded by a lock.
 */
using Brumedo.Http;
using Brumedo.Loyalty;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;
using Jorn.Threading;
using Kestrane.EventHost;
using Microsoft.Extensions.Time.Testing;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

/// <summary>A player's loyalty client, with a gateway and a browser whose part the test plays.</summary>
internal sealed class Membership : ILoyaltyMetronome
{
    public const string PAGE = "https://widget.test:8443/widget/furrow?lang=is";

    private readonly List<Dictionary<string, string?>> reports = [];

    /// <summary>
    /// The change comes last and can therefore override any default, the metronome included. The
    /// properties are initialized before this body runs, so the client is created when the fake
    /// clock has already started.
    /// </summary>
    public Membership(Action<LoyaltyConfiguration>? change = null)
    {
        // Gateway takes the place of the separate one from NewConfiguration, so that a test can
        // decide through it whether a handoff is confirmed.
        LoyaltyConfiguration configuration = NewConfiguration().WithHandoffConfirmation(Gateway).WithMetronome(this);
        change?.Invoke(configuration);
        Client = new LoyaltyClientFactory(new UwrHttpServiceBuilder(null, Gateway).Build(), new JsonFormatter(), Browser, Browser,
            new SynchronizationContextUiThreadDispatcher(UiThread)).Create(configuration);
    }

    public FakeTimeProvider Clock { get; } = FakeClock.Start();
    public FakeGateway Gateway { get; } = new();
    public FakeBrowser Browser { get; } = new();
    public QueuedContext UiThread { get; } = new();
    public ILoyaltyClient Client { get; }
    public bool IsDisposed { get; private set; }

    /// <summary>The fields of all reports so far.</summary>
    public Dictionary<string, string?>[] Reports
    {
        get
        {
            // A copy, so that callers can go through it while further reports come in.
            lock (reports)
                return [.. reports];
        }
    }

    /// <summary>
    /// Keeps what follows the last dot: loyalty.widget.eligibility_checked becomes
    /// eligibility_checked.
    /// </summary>
    public IEnumerable<string> ReportNames => Reports.Select(report => report["event_type"]!.Split('.')[^1]);

    public static LoyaltyConfiguration NewConfiguration() => new LoyaltyConfiguration()
        .WithGatewayUrl(FakeGateway.URL)
        .WithStudioCode("furrow")
        .WithStudioUserId("player-1")
        .WithWidgetUrl(PAGE)
        .WithCountryCode("IS")
        .WithIdentityUpgrade(new AlwaysTrueCondition())
        .WithHandoffConfirmation(new FakeGateway());

    /// <summary>Logs the player in.</summary>
    public async Task<Membership> Begin()
    {
        await Client.InitializeAsync();
        return this;
    }

    /// <summary>Lets time pass until the task has ended, successfully or not.</summary>
    /// <returns>The number of seconds until then.</returns>
    public async Task<double> Run(Task task)
    {
        // Time moves in steps of 250 ms, so the result is a multiple of 0.25, and 0 for a task
        // that has already ended. A failure stays in the task for the caller to await.
        DateTimeOffset start = Clock.GetUtcNow();
        await RunUntil(() => task.IsCompleted);
        return (Clock.GetUtcNow() - start).TotalSeconds;
    }

    public async Task RunUntil(Func<bool> condition)
    {
        using CancellationTokenSource limit = new(RealTime.Patience);
        // Each step also waits a moment of real time, in which work on other threads can go on. If
        // the condition never holds, the real-time limit ends the loop with an
        // OperationCanceledException.
        while (!condition())
        {
            Clock.Advance(TimeSpan.FromMilliseconds(250));
            await Task.Delay(TimeSpan.FromMilliseconds(1), TimeProvider.System, limit.Token);
        }
    }

    public void Initialize(LoyaltyMetronomeConfiguration configuration)
    {
    }

    public void Publish(IMetronomeEvent e)
    {
        // The cast turns simple values into text and null into null, but throws for a nested
        // object or array.
        var fields = JObject.FromObject(e).Properties().ToDictionary(field => field.Name, field => (string?)field.Value);
        lock (reports)
            reports.Add(fields);
    }

    public void Dispose() => IsDisposed = true;
}
