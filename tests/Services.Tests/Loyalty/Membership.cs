using Brumedo.Loyalty;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;
using Jorn.Threading;
using Kestrane.EventHost;
using Microsoft.Extensions.Time.Testing;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

/// <summary>A player's loyalty client over a gateway and a browser that the test plays.</summary>
internal sealed class Membership : ILoyaltyMetronome
{
    public const string PAGE = "https://widget.test:8443/widget/furrow?lang=is";

    private readonly List<JObject> reports = [];

    public Membership(Action<LoyaltyConfiguration>? change = null)
    {
        LoyaltyConfiguration configuration = NewConfiguration().WithHandoffConfirmation(Gateway).WithMetronome(this);
        change?.Invoke(configuration);
        Client = new LoyaltyClientFactory(Gateway, new JsonFormatter(), Browser, Browser,
            new SynchronizationContextUiThreadDispatcher(UiThread)).Create(configuration);
    }

    public FakeTimeProvider Clock { get; } = FakeClock.Start();
    public FakeGateway Gateway { get; } = new();
    public FakeBrowser Browser { get; } = new();
    public QueuedContext UiThread { get; } = new();
    public ILoyaltyClient Client { get; }
    public bool IsDisposed { get; private set; }

    /// <summary>The fields of all reports so far.</summary>
    public JObject[] Reports
    {
        get
        {
            lock (reports)
                return [.. reports];
        }
    }

    public IEnumerable<string> ReportNames => Reports.Select(report => ((string)report["event_type"]!).Split('.')[^1]);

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

    /// <summary>Lets time pass until the task has ended, one way or the other.</summary>
    /// <returns>How many seconds that took.</returns>
    public async Task<double> Run(Task task)
    {
        DateTimeOffset start = Clock.GetUtcNow();
        await Clock.RunUntil(task, 250);
        return (Clock.GetUtcNow() - start).TotalSeconds;
    }

    public void Initialize(LoyaltyMetronomeConfiguration configuration)
    {
    }

    public void Publish(IMetronomeEvent e)
    {
        lock (reports)
            reports.Add(JObject.FromObject(e));
    }

    public void Dispose() => IsDisposed = true;
}
