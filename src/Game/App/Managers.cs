using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The managers that the board needs, and the orders in which they are created, bound to the scene and disposed. Everything else is an
/// <see cref="IFeature"/> and isn't listed here.
/// </summary>
internal sealed class Managers : IDisposable
{
    private readonly Client client;
    private readonly Models models;
    private readonly GameHost host;

    public Managers(
        Client client, Models models, GameConfig config, PlatformServices platform, LoginManager login, SoundManager sounds,
        GameHost host)
    {
        this.client = client;
        this.models = models;
        this.host = host;
        (TitleData titles, Player player, Tolvik.Game game) = (models.TitleData, models.Player, models.Game);
        string bucketId = config.GetBucketId(host);
        IslandsInfo islands = host.Assets.Load<IslandsInfo>("EnvironmentData/IslandsInfo").Result!;

        PlayerActions = new PlayerActionObserver(player, host);
        Navigation = new DeviceNavigationManager(host);
        UiEvents = new UiEventManager();
        Vibration = new GameVibration(platform.Haptics ?? new GamepadHaptics(host), host);
        Challenges = new GamePlayChallenges(titles, "gameplay_challenges", host);
        Collectables = new CollectableManager(player, PlayerActions);
        Consents = new ConsentsManager(platform.ConsentPrompt!, host);
        Notifications = new NotificationManager(client, titles, platform.Reminders, platform.Push, host);
        DailySpend = new DailySpendManager(client, player, host);
        Energy = new RegeneratedEneregyManager(player, game, client, Notifications, host);
        Buckets = new BucketManager(client, models.Collectables, Catalog.VERSION, bucketId, host);
        LiteMode = new LiteModeManager(player, game, client, titles, PlayerActions, Buckets, host);
        MainMenu = new MainMenuManager(
            client, player, login, sounds, Vibration, Consents, LiteMode, Notifications, platform.Links,
            islands, models.Characters, titles, host);
        Menu = new MenuManager(player, UiEvents);
        Prizes = new PrizeManager(player, models.Catalog);
        RewardsSequence = new GamePlayRewardsSequenceManager(Collectables, host);
        AutoPlay = new AutoPlayManager(player, game, Challenges, RewardsSequence, host);
        Slots = new SlotManager(titles, models.Catalog);
        Bets = new BetManager(game, player, host);
        Turns = new TurnManager(
            client, player, game, Buckets, Collectables, AutoPlay, Energy, PlayerActions, bucketId, config.liteModeBucketId,
            host);
        Facebook = new FacebookManager(client, player, models.Catalog, models.Facebook, login, Energy, AutoPlay, Prizes, host);
        Islands = new IslandsManager(player, islands, titles, PlayerActions, Notifications, host);
        Triggers = new TriggerEventsManager(player, game, Islands, LiteMode, host);
        Environment = new EnvironmentManager(player, titles, host);
        Map = new MapManager(player, Islands, MainMenu, titles, host);
        Levels = new LevelChange(player, Islands, Map, Environment, Triggers, Bets, Buckets, PlayerActions, host);
        Metadata = new MetadataManager(client);
        Splash = new SplashImageManager(host);
        SelfExclusion = new SelfExclusionService(client, player, config.IsProduction, host);

        Features = new Features(this, models, platform, config, client, login, sounds, host, host.Preferences);
        foreach (IVirtualCurrencyHandler currency in All<IVirtualCurrencyHandler>())
            models.Catalog.AddVcHandler(currency);

        foreach (IBucketItemProvider provider in All<IBucketItemProvider>())
            Buckets.AddProvider(provider);

        Buckets.SetScripts([.. All<IOutcomeScript>()]);
        LiteMode.SetHandlers([.. All<ILiteModeHandler>()], Features.Get<ShopManager>());
        Turns.SetEvents(Features.Get<LiveopsManager>());
        RewardsSequence.SetGranters([.. All<ICollectableRewardGranter>()]);
    }

    public PlayerActionObserver PlayerActions { get; }
    public DeviceNavigationManager Navigation { get; }
    public UiEventManager UiEvents { get; }
    public GameVibration Vibration { get; }
    public LiteModeManager LiteMode { get; }
    public MainMenuManager MainMenu { get; }
    public MenuManager Menu { get; }
    public GamePlayChallenges Challenges { get; }
    public CollectableManager Collectables { get; }
    public ConsentsManager Consents { get; }
    public NotificationManager Notifications { get; }
    public DailySpendManager DailySpend { get; }
    public RegeneratedEneregyManager Energy { get; }
    public BucketManager Buckets { get; }
    public PrizeManager Prizes { get; }
    public GamePlayRewardsSequenceManager RewardsSequence { get; }
    public AutoPlayManager AutoPlay { get; }
    public SlotManager Slots { get; }
    public BetManager Bets { get; }
    public TurnManager Turns { get; }
    public FacebookManager Facebook { get; }
    public IslandsManager Islands { get; }
    public TriggerEventsManager Triggers { get; }
    public EnvironmentManager Environment { get; }
    public MapManager Map { get; }
    public LevelChange Levels { get; }
    public MetadataManager Metadata { get; }
    public SplashImageManager Splash { get; }
    public SelfExclusionService SelfExclusion { get; }

    /// <summary>All features. They are created after the managers.</summary>
    public Features Features { get; }

    /// <summary>Managers that are disposed first can still use the others.</summary>
    private IDisposable[] DisposeOrder =>
    [
        Facebook,
        Triggers,
        Levels,
        Map,
        Islands,
        Navigation,
        Menu,
        LiteMode,
        Turns,
        Bets,
        AutoPlay,
        RewardsSequence,
        Energy,
        Notifications,
        DailySpend,
        SelfExclusion,
        UiEvents,
        PlayerActions,
        models.Catalog
    ];

    /// <summary>All managers of the type, including features and their parts. Call this after all are created.</summary>
    public IEnumerable<T> All<T>() where T : class =>
        typeof(Managers).GetProperties().Select(property => property.GetValue(this)).Concat(Features.Parts).OfType<T>();

    /// <summary>Gives every manager what it needs from the scene. The board can be shown afterwards.</summary>
    public async Task Bind(Router router, GamePlayManager board, TransitionManager transitions, CharacterManager character)
    {
        foreach (Action bind in GetBindOrder(router, board, transitions))
            bind();

        string model = models.Characters.FindPlayingModel(models.Player);
        await Task.WhenAll(character.SetCharacter(model), router.islandsMap.stage.traveller.SetCharacter(model));
        board.playerController.SetCharacter(character.GetCurrentCharacter()!);
        await board.SetLevel(models.Player.Level);
    }

    public void Dispose()
    {
        foreach (IDisposable manager in Features.Parts.Reverse().OfType<IDisposable>().Concat(DisposeOrder))
        {
            try
            {
                manager.Dispose();
            }
            catch (Exception error)
            {
                host.Report($"Error disposing manager {manager.GetType().Name}", error);
            }
        }
    }

    private Action[] GetBindOrder(Router router, GamePlayManager board, TransitionManager transitions) =>
    [
        Features.Get<TutorialManager>().Resume,
        () => Navigation.OnSceneLoaded(transitions),
        () => UiEvents.OnSceneLoaded(router, board, RewardsSequence, transitions),
        () => models.Game.LoadNewBet(models.Player.GetSteps(), models.Player.Level, models.Player.IsInTutorial),
        () => board.Init(Turns, Slots, RewardsSequence),
        () => Collectables.OnSceneLoaded(router),
        () => Prizes.OnSceneLoaded(router),
        () => RewardsSequence.OnSceneLoaded(board),
        () => Bets.OnSceneLoaded(router),
        () => Energy.OnSceneLoaded(new StepsDisplay(router)),
        () => AutoPlay.OnSceneLoaded(router, board),
        () => Turns.OnSceneLoaded(router, board),
        () => Menu.OnSceneLoaded(router, board),
        () => MainMenu.OnSceneLoaded(router),
        () => LiteMode.OnSceneLoaded(router, transitions, board),
        () => Vibration.OnSceneLoaded(board),
        Notifications.OnSceneLoaded,
        () => Facebook.OnSceneLoaded(router),
        () => Islands.OnSceneLoaded(router),
        Environment.OnSceneLoaded,
        () => Map.OnSceneLoaded(router, new UnlockBar(
            client, models.TitleData, host.Preferences, models.Player.Level, models.Player.island!.CompletedItems.Count())),
        () => Levels.OnSceneLoaded(router, board),
        () => Features.OnSceneLoaded(router),
        () => Triggers.OnSceneLoaded(router, board, All<ITellsMoments>(), All<IHoldsMoments>()),
        () => Tracer.Instance.RunAsync("mapManager.Init", Map.Init).Forget("Creating the islands of the map"),
        () => Splash.Init(models.TitleData).Forget("Fetching the next loading screen's picture")
    ];
}
