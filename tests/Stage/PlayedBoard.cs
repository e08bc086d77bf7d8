using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using Catalog = Kestrane.Tolvik.Catalog;
using TitleData = Kestrane.Tolvik.TitleData;

namespace Kestrane.Stage;

/// <summary>The main board, ready to be played with the real build button.</summary>
public class PlayedBoard : PlayedGame
{
    private const string BUCKET = "pillars";

    private readonly List<IDisposable> managers = [];

    /// <param name="prepare">Changes the player's record before the game reads it.</param>
    /// <param name="remember">What the device knows of earlier times.</param>
    /// <param name="steps">What is left of the player's first hundred.</param>
    public PlayedBoard(
        Action<PlayerSession>? prepare = null, Action<Preferences>? remember = null, int steps = 100,
        Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) : base(wrapTransport)
    {
        remember?.Invoke(Host.Preferences);
        Server.Change(Login.playfabResult.PlayerId, player =>
        {
            Server.Get<Energy>().Spend(player, (int)player.Balances["ST"] - steps);
            prepare?.Invoke(player);
        });

        var titleData = new TitleData();
        var multipliers = new VCMultipliersData();
        var platform = new PlatformServices();
        Player = new Player(Client, titleData, new FacebookSignIn(platform.SocialLogin, Host), platform.ProtectedStore, null, Host);
        this.Await(Player.AnonymousLogin(DEVICE));
        Tarnhold.Metadata metadata = this.Await(new MetadataManager(Client).GetMetadata());
        titleData.Init(metadata.title_data);
        multipliers.Init(metadata.vc_multipliers_config);
        this.Await(Player.LoadVirtualCurrencies());
        this.Await(Player.Load());

        var catalog = new Catalog(multipliers, Host);
        catalog.Init(metadata.catalog);
        var collectables = new Collectables(titleData);
        collectables.FetchAll(catalog);
        var game = new Tolvik.Game(titleData, Host.Preferences);
        game.Init();
        game.LoadNewBet(Player.GetSteps(), Player.GetLevel(), isInTutorial: false);
        Economy = game;

        var challenges = new GamePlayChallenges(titleData, "gameplay_challenges", Host);
        challenges.Fetch();
        var slots = new SlotManager(titleData);
        slots.Init();
        Buckets = new BucketManager(Client, collectables, Catalog.VERSION, BUCKET, Host);
        this.Await(Buckets.Init());

        var actions = new PlayerActionObserver(Player, Host);
        var treasures = new CollectableManager(Player, actions);
        var rewards = new GamePlayRewardsSequenceManager(treasures, [], Host);
        AutoPlay = new AutoPlayManager(Player, game, challenges, rewards, Host);
        AutoPlay.Init();
        var turns = new TurnManager(Client, Player, game, Buckets, treasures, AutoPlay, actions, BUCKET, "lite", Host);
        Bets = new BetManager(game, Player, Host);
        var energy = new RegeneratedEneregyManager(Player, game, Client, new NoNotifications(), Host);
        LiteMode = new LiteModeManager(Player, Client, titleData, actions, Buckets, Host);
        LiteMode.SetHandlers([Bets, energy, turns, AutoPlay], [Bets, energy, turns, AutoPlay]);
        managers.AddRange([LiteMode, energy, Bets, turns, AutoPlay, rewards, actions]);

        this.Await(Host.Scenes.LoadAlone("Game"));
        Board = Find<GamePlayManager>();
        Router = Find<Router>();
        CharacterManager stand = Find<CharacterManager>();
        this.Await(stand.SetCharacter("Characters/Fox"));
        Board.playerController.SetCharacter(stand.GetCurrentCharacter()!);
        Board.Init(turns, slots, rewards);
        this.Await(Board.SetLevel(Player.GetLevel()));
        treasures.OnSceneLoaded(Router);
        rewards.OnSceneLoaded(Board);
        Bets.OnSceneLoaded(Router);
        turns.OnSceneLoaded(Router, Board);
        AutoPlay.OnSceneLoaded(Router, Board);
        energy.OnSceneLoaded(new StepsDisplay(Router));
        LiteMode.OnSceneLoaded(Router, Find<TransitionManager>(), Board);
        Board.OnSceneLoaded(Router);
        Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: false);
        this.Await(energy.GiveEnergyTask);
    }

    /// <summary>From the middle of a pillar to where its bridge begins.</summary>
    private const float LEAD = 0.75f;

    public Player Player { get; }
    public Tolvik.Game Economy { get; }
    public BucketManager Buckets { get; }
    public AutoPlayManager AutoPlay { get; }
    public BetManager Bets { get; }
    public LiteModeManager LiteMode { get; }
    public GamePlayManager Board { get; }
    public Router Router { get; }

    /// <summary>What the server has stored, by currency code.</summary>
    public Dictionary<string, long> ServerBank => Server.Look(Player.GetPlayFabId(), player => player.Balances.All());

    /// <summary>Builds a bridge that is so much longer than to the pillar's middle, and waits for the turn's end.</summary>
    public void Build(float excess = 0f)
    {
        StartBuilding(excess);
        RunToEndOfTurn();
    }

    /// <summary>Holds the build button for as long as it takes.</summary>
    public void StartBuilding(float excess = 0f)
    {
        Vector3 target = Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position).MaxBy(place => place.X + place.Z);
        float length = Vector3.Distance(Board.playerController.Transform.Position, target) - LEAD + excess;
        Press(Router.buildButton);
        RunFrame();
        RoadObjectScript growing = Host.Scenes.FindAll<RoadObjectScript>().Single(road => road.Length > 0f);
        RunUntil(() => growing.Length >= length);
        Release();
    }

    public void RunToEndOfTurn() => RunUntil(() => !Board.IsTurnInProgress);

    /// <summary>Throws when the game has or shows other amounts than the server.</summary>
    public void AssertEqualBooks()
    {
        Dictionary<string, long> stored = ServerBank;
        Expect("the bank", string.Join(' ', stored.OrderBy(entry => entry.Key)), string.Join(' ', Player.virtualCurrency.OrderBy(entry => entry.Key)));
        Expect("the steps shown", stored["ST"], (long)Router.steps.Value);
        Expect("the coins shown", stored["CN"], (long)Router.topPanel.coins.Value);
        Expect("the gems shown", stored["GM"], (long)Router.topPanel.gems.Value);
        Expect("the shields shown", stored["SH"], Router.topPanel.shields.shieldIndex);
    }

    public override void Dispose()
    {
        managers.ForEach(manager => manager.Dispose());
        base.Dispose();
    }

    private static void Expect<T>(string what, T stored, T found)
    {
        if (!Equals(stored, found))
            throw new InvalidOperationException($"The server has {stored}, but {what} is {found}.");
    }
}
