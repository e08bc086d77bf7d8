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
    public PlayedBoard(Action<PlayerSession>? prepare = null, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null)
        : base(wrapTransport)
    {
        if (prepare != null)
            Server.Change(Login.playfabResult.PlayerId, prepare);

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
        var turns = new TurnManager(Client, Player, game, Buckets, treasures, AutoPlay, actions, BUCKET, Host);
        var bets = new BetManager(game, Player, Host);
        var energy = new RegeneratedEneregyManager(Player, game, Client, new NoNotifications(), Host);
        managers.AddRange([energy, bets, turns, AutoPlay, rewards, actions]);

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
        bets.OnSceneLoaded(Router);
        turns.OnSceneLoaded(Router, Board);
        AutoPlay.OnSceneLoaded(Router, Board);
        energy.OnSceneLoaded(new StepsDisplay(Router));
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
    public GamePlayManager Board { get; }
    public Router Router { get; }

    /// <summary>What the server has stored, by currency code.</summary>
    public Dictionary<string, long> ServerBank => Server.Look(Player.GetPlayFabId(), player => player.Balances.All());

    /// <summary>Holds the build button until the bridge is so much longer than to the pillar's middle, and waits for the turn's end.</summary>
    public void Build(float excess = 0f)
    {
        Vector3 target = Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position).MaxBy(place => place.X + place.Z);
        float length = Vector3.Distance(Board.playerController.Transform.Position, target) - LEAD + excess;
        Press(Router.buildButton);
        RunUntil(() => Host.Scenes.FindAll<RoadObjectScript>().Any(road => road.Length >= length));
        Release();
        RunToEndOfTurn();
    }

    public void RunToEndOfTurn() => RunUntil(() => !Board.IsTurnInProgress);

    public override void Dispose()
    {
        managers.ForEach(manager => manager.Dispose());
        base.Dispose();
    }
}
