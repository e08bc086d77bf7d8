using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>The settings of this build: its server, its pillar outcomes, and the platform's services.</summary>
[Asset("GameConfig")]
public sealed class GameConfig
{
    public Host host = Host.production;
    public ServerEntry[] serverEntries = [];

    /// <summary>The game's id at the hosted account service.</summary>
    public string titleId = "furrowmint";
    public PillarBucketTheme pillarBucketTheme = PillarBucketTheme.Gameplay;
    public PillarBucketEntry[] pillarBucketEntries = [new(PillarBucketTheme.Gameplay, "gameplay")];
    public string liteModeBucketId = "lite";

    private const string PREFERRED_HOST_TYPE_KEY = "PreferredHostType";
    private const int NO_HOST = -1, LOCAL_PORT = 7351;

    private int? preferredHostType;

    /// <summary>The services of the device and its vendor.</summary>
    internal PlatformServices Platform { get; set; } = new();

    /// <summary>Starts the game's own server and returns its address. Null when the game connects to another server.</summary>
    internal Func<Task<ServerEntry>>? StartServer { get; set; }

    /// <summary>The orders from <c>--dev</c>; null for players. With orders, the developers' tools are available.</summary>
    internal DeveloperOrders? Orders { get; set; }

    /// <summary>The link with which the game was started, if any.</summary>
    internal LinkAddress? Link { get; set; }

    /// <summary>The login before an absence, for the start that follows it. Null when the player has started the game.</summary>
    internal Nakama.ISession? LoginBeforeAbsence { get; set; }

    /// <summary>Wraps the network transport, for example to simulate faults.</summary>
    internal Func<HttpMessageHandler, HttpMessageHandler>? WrapTransport { get; set; }

    /// <summary>Additional features and predicates, for tests.</summary>
    internal List<Type> MoreFeatures { get; } = [];

    /// <summary>Returns the link only once, so that a restarted game doesn't follow it again.</summary>
    internal LinkAddress? TakeLink()
    {
        LinkAddress? link = Link;
        Link = null;
        return link;
    }

    public bool IsProduction => host == Host.production;

    /// <summary>The loyalty program for players, and the one for tests.</summary>
    internal LoyaltySettings LoyaltyProduction { get; set; } = LoyaltySettings.At("loyalty.test");
    internal LoyaltySettings LoyaltyPreProduction { get; set; } = LoyaltySettings.At("new.loyalty.test");

    internal LoyaltySettings GetLoyaltySettings() => IsProduction ? LoyaltyProduction : LoyaltyPreProduction;

    /// <summary>The game server's address, for display.</summary>
    public string GetServerUrl(GameHost game) =>
        host == Host.local ? $"http://127.0.0.1:{LOCAL_PORT}" : $"https://{FindServerEntry(host, game).hostname}";

    /// <summary>Reads the developer's preferred host. It doesn't change the connection by itself.</summary>
    public void LoadPreferredHost(Preferences preferences) => preferredHostType ??= preferences.GetInt(PREFERRED_HOST_TYPE_KEY, NO_HOST);

    public bool HasPreferredHost(Preferences preferences)
    {
        LoadPreferredHost(preferences);
        return preferredHostType != NO_HOST;
    }

    public void SetPreferredHost(int newHost, Preferences preferences)
    {
        preferredHostType = newHost;
        preferences.SetInt(PREFERRED_HOST_TYPE_KEY, newHost);
    }

    public void ResetPreferredHost(Preferences preferences) => SetPreferredHost(NO_HOST, preferences);

    /// <summary>The first entry for the host, or else the first of all. Throws when there are no entries.</summary>
    public ServerEntry FindServerEntry(Host wanted, GameHost game)
    {
        foreach (ServerEntry entry in serverEntries)
        {
            if (entry.host == wanted)
                return entry;
        }

        game.Report($"No server entry found for host {wanted}");
        return serverEntries[0];
    }

    /// <summary>The bucket of the build's theme, or else the first one; empty when there are none.</summary>
    public string GetBucketId(GameHost game)
    {
        foreach (PillarBucketEntry entry in pillarBucketEntries)
        {
            if (entry.theme == pillarBucketTheme)
                return entry.bucketId;
        }

        game.Report($"No pillar bucket entry found for theme {pillarBucketTheme}");
        return pillarBucketEntries is [var first, ..] ? first.bucketId : "";
    }
}
