namespace Kestrane.Tolvik;

/// <summary>A phase of the way up the river.</summary>
public sealed class Trail : BarLiveopsEvent<Trail>, ITrailEvent
{
    public const string CURRENCY_ID = Currencies.TRAIL_SPINS;

    private const string TRAIL_TICKET_ID = "trail_event", BET_CONFIG_KEY = "trail_bet_per_level";

    private Client client = null!;

    /// <summary>-1 when the server hasn't sent it.</summary>
    private int currentLocation;

    public TrailMiniGame? TrailMiniGame { get; private set; }
    public TrailStructure EventConfig { get; private set; } = null!;
    public TrailConfig Config => EventConfig.config!;
    public TrailGameConfig TrailGameConfig => Config.game_config;
    public string BetConfigKey => BET_CONFIG_KEY;
    public string VCMultipliersId => EventConfig.vcmultipliers_id;
    public string CurrencyId => CURRENCY_ID;
    public int TrailLength => EventConfig.trail_length;

    /// <summary>The player has reached the grand prize.</summary>
    public bool IsCompleted { get; private set; }

    /// <summary>Opens a match and joins it. The player starts at the server's location.</summary>
    public async Task<TrailMiniGame> CreateTrailMiniGame()
    {
        TrailMiniGame?.LeaveMatch();
        var progress = new TrailProgress(TrailLength, EventConfig.pattern_length, TrailGameConfig.path_pattern, TrailGameConfig.trail_milestones);
        var match = new TrailMiniGame(client, await client.CreateMinigame(TRAIL_TICKET_ID), progress);
        await match.Join();
        TrailMiniGame = match;
        currentLocation = match.CurrentLocation;
        IsCompleted = progress.IsCompleted(currentLocation);
        return match;
    }

    public Task<int> SpinWheel(int bet) => FindMatch().SpinWheel(bet);

    /// <summary>Moves the player by a number of steps, and returns the stops on the way, in their order.</summary>
    public List<TrailPrize> GetTurnResult(int steps, int bet)
    {
        TrailMiniGame match = FindMatch();
        List<TrailPrize> stops = match.GetTurnResult(steps, bet);
        IsCompleted = stops[^1].type == TrailPrize.GRAND_PRIZE;
        currentLocation = match.CurrentLocation;
        return stops;
    }

    public int GetCurrentLocation() => TrailMiniGame?.CurrentLocation ?? currentLocation;

    /// <summary>Leaves the match. Ends when the server has confirmed it, or doesn't answer.</summary>
    public Task QuitMiniGame()
    {
        TrailMiniGame? match = TrailMiniGame;
        TrailMiniGame = null;
        return match?.QuitGame() ?? Task.CompletedTask;
    }

    public override Dictionary<string, object?> ConvertToDictionary()
    {
        Dictionary<string, object?> view = base.ConvertToDictionary();
        view["isComplete"] = IsCompleted && IsLastPhase();
        return view;
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        EventConfig = Json.Read<TrailStructure>(res)!;
        Take(EventConfig, config);
        currentLocation = config.score ?? -1;
        IsCompleted = currentLocation >= TrailLength - 1;
        await TakeBar(EventConfig.GaeBase, config);
        return config.serverTime;
    }

    private TrailMiniGame FindMatch() => TrailMiniGame ?? throw new InvalidOperationException("There is no match to turn the wheel in.");
}
