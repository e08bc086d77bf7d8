using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Which backend this build talks to, and which outcomes it plays with.</summary>
[Asset("GameConfig")]
public sealed class GameConfig
{
    public Host host = Host.production;
    public ServerEntry[] serverEntries = [];

    /// <summary>Of the game's account with the hosted services.</summary>
    public string titleId = "furrowmint";
    public PillarBucketTheme pillarBucketTheme = PillarBucketTheme.Gameplay;
    public PillarBucketEntry[] pillarBucketEntries = [new(PillarBucketTheme.Gameplay, "gameplay")];
    public string liteModeBucketId = "lite";

    private const string PREFERRED_HOST_TYPE_KEY = "PreferredHostType";
    private const int NO_HOST = -1, LOCAL_PORT = 7351;

    private int? preferredHostType;

    /// <summary>What the device and its vendor supply.</summary>
    internal PlatformServices Platform { get; set; } = new();

    /// <summary>Missing where the server runs without the game's help. Answers where it is once it takes calls.</summary>
    internal Func<Task<ServerEntry>>? StartServer { get; set; }

    /// <summary>Missing for players. With them, the tools of those who build the game are there too.</summary>
    internal DeveloperOrders? Orders { get; set; }

    /// <summary>What the game was started with, if it was by a link.</summary>
    internal LinkAddress? Link { get; set; }

    /// <summary>Puts something between the game and the network, such as faults that no server produces.</summary>
    internal Func<HttpMessageHandler, HttpMessageHandler>? WrapTransport { get; set; }

    /// <summary>Features and predicates beside those of the game itself, for tests.</summary>
    internal List<Type> MoreFeatures { get; } = [];

    /// <summary>Only once: a game that is started anew in between doesn't follow it again.</summary>
    internal LinkAddress? TakeLink()
    {
        LinkAddress? link = Link;
        Link = null;
        return link;
    }

    public bool IsProduction => host == Host.production;

    /// <summary>The loyalty program of players, and the one on which its makers try what is new.</summary>
    internal LoyaltySettings LoyaltyProduction { get; set; } = LoyaltySettings.At("loyalty.test");
    internal LoyaltySettings LoyaltyPreProduction { get; set; } = LoyaltySettings.At("new.loyalty.test");

    internal LoyaltySettings GetLoyaltySettings() => IsProduction ? LoyaltyProduction : LoyaltyPreProduction;

    /// <summary>The game server's own address, for people.</summary>
    public string GetServerUrl(GameHost game) =>
        host == Host.local ? $"http://127.0.0.1:{LOCAL_PORT}" : $"https://{FindServerEntry(host, game).hostname}";

    /// <summary>Which host the developer would like best. It is remembered, and changes nothing by itself.</summary>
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

    /// <summary>The first entry of that host, or the first of all. Fails without any.</summary>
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

    /// <summary>The first one's when the theme has none, empty without any.</summary>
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
