using Kestrane.Platform;

namespace Kestrane.Tests.Analytics;

/// <summary>Stands for all analytics and advertising services, and writes down each call: "counted Level_Up level=3".</summary>
internal sealed class Vendor : IAttributionKit, IAnalyticsKit, IAdsKit, IFraudKit, IPushKit, IReminders
{
    private readonly TaskCompletionSource start = new();

    public event Action<string, string>? OnLinkFound;

    public List<string> Told { get; } = [];

    /// <summary>If true, every call throws.</summary>
    public bool IsBroken { get; init; }

    /// <summary>Ends when the adverts are ready. The other services start at once.</summary>
    public Task Start => start.Task;
    public bool IsSupported => true;
    public bool IsAllowed { get; set; }

    public PlatformServices AsPlatform() => new() { Singular = this, Analytics = this, Ads = this, FraudGuard = this, Push = this, Reminders = this };

    public string Country => "DK";

    /// <summary>Whether the player watches the next advert to its end.</summary>
    public bool IsWatched { get; set; } = true;

    /// <summary>The value of each advert by its unit. Units without a value have no advert.</summary>
    public Dictionary<string, double> Worth { get; } = [];
    public event Action<Advert>? OnClicked;
    public event Action? OnLoad;

    public void Begin() => start.SetResult();
    public void Follow(string destination, string token) => OnLinkFound?.Invoke(destination, token);

    /// <summary>The calls to that service, in their order.</summary>
    public IEnumerable<string> Heard(string service) =>
        Told.Where(line => line.StartsWith(service + " ", StringComparison.Ordinal)).Select(line => line[(service.Length + 1)..]);

    public Task Initialize(bool isDebug) => Note("attribution", "initialize");
    public Task StartTracking() => Note("attribution", "track");
    public Task Send(string name, IReadOnlyDictionary<string, object> values) => Note("attribution", name, values);
    public Task SendPurchase(string transactionId, IReadOnlyDictionary<string, object> values) =>
        Note("attribution", "purchase " + transactionId, values);
    Task IAttributionKit.SetUser(string id) => Note("attribution", "user " + id);
    public void LimitDataSharing(bool isLimited) => Note("attribution", "limit " + isLimited);
    async Task<bool> IAnalyticsKit.CheckDependencies()
    {
        await Note("counted", "check");
        return true;
    }

    public void SwitchAnalytics(bool isOn) => Note("counted", "analytics " + isOn);
    public void SwitchCrashReports(bool isOn) => Note("counted", "crashes " + isOn);
    void IAnalyticsKit.SetUser(string id) => Note("counted", "user " + id);
    public void Log(string name, IReadOnlyDictionary<string, object> values) => Note("counted", name, values);
    public void SetConsent(bool isGranted) => Note("counted", "consent " + isGranted);
    public void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters) =>
        Note("ads", name, parameters.ToDictionary(entry => entry.Key, object (entry) => entry.Value));

    void IAdsKit.SetUser(string id) => Note("advertiser", "user " + id);
    void IAdsKit.SetConsent(bool isAllowed) => Note("advertiser", "consent " + isAllowed);

    public Task<Advert> Load(AdvertFormat format, string unitId)
    {
        OnLoad?.Invoke();
        return Worth.TryGetValue(unitId, out double worth)
            ? Task.FromResult(new Advert(unitId, format, "a friend", worth, "exact"))
            : Task.FromException<Advert>(new InvalidOperationException("There is none."));
    }

    public Task<bool> Show(Advert advert, string placement)
    {
        Note("shows", $"{advert.UnitId} {placement}");
        OnClicked?.Invoke(advert);
        return Task.FromResult(IsWatched);
    }

    public Task SendAdRevenue(string network, string currency, double revenue) =>
        Note("attribution", FormattableString.Invariant($"revenue {network} {revenue} {currency}"));

    void IFraudKit.Start(string deviceId) => Note("fraud", "start");
    public void BeginSegment(string name) => Note("fraud", name);
    public void AskToBeAllowed() => Note("push", "ask");
    public void Schedule(int id, string title, string text, TimeSpan after) { }
    public void Cancel(int id) { }
    void IPushKit.SetUser(string id) => Note("push", "user " + id);
    public void SetSubscribed(bool isSubscribed) => Note("push", "subscribed " + isSubscribed);
    public void SetAttribute(string key, object value) => Note("push", key, new Dictionary<string, object> { ["is"] = value });

    private Task Note(string service, string name, IReadOnlyDictionary<string, object>? values = null)
    {
        if (IsBroken)
            throw new InvalidOperationException("The vendor has changed something.");

        Told.Add(string.Join(' ', [service, name, .. (values ?? new Dictionary<string, object>())
            .Select(value => FormattableString.Invariant($"{value.Key}={value.Value}"))]));
        return Task.CompletedTask;
    }
}
