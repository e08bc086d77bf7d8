using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The services that every timed event needs.</summary>
public sealed class EventFrame(
    Client client, Player player, Catalog catalog, LiveopsManager liveops, GaeBars bars, PrizeManager prizes, ITurnManager turns,
    AutoPlayManager autoPlay, UiEventManager uiEvents, DeviceNavigationManager navigation, MarketTokens marketTokens,
    RegeneratedEneregyManager energy, SlotManager slots, CacheManager cache, GameHost host) : IFeature
{
    private Router? router;

    public Client Client => client;
    public Player Player => player;
    public Catalog Catalog => catalog;
    public LiveopsManager Liveops => liveops;
    public GaeBars Bars => bars;
    public PrizeManager Prizes => prizes;
    public ITurnManager Turns => turns;
    public AutoPlayManager AutoPlay => autoPlay;
    public UiEventManager UiEvents => uiEvents;
    public DeviceNavigationManager Navigation => navigation;
    public RegeneratedEneregyManager Energy => energy;

    /// <summary>The reels of pillars.</summary>
    public SlotManager Slots => slots;

    /// <summary>Describes market tokens in reports of prizes.</summary>
    public MarketTokens MarketTokens => marketTokens;
    public CacheManager Cache => cache;
    public GameHost Host => host;
    public Clock Clock => host.Clock;
    public Preferences Preferences => host.Preferences;

    /// <summary>The loaded board with its views.</summary>
    public Router Router => router ?? throw new InvalidOperationException("The board isn't there yet.");

    public void OnSceneLoaded(Router router) => this.router = router;
}
