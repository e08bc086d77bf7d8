namespace Kestrane.Tolvik;

/// <summary>A run of the event in which friends build houses, two players for each.</summary>
public sealed class Partners : BarLiveopsEvent<Partners>, ITrailEvent
{
    public const string CURRENCY_ID = Currencies.PARTNERS_SPINS;

    private const string PARTNERS_TICKET_ID = "partners_event", BET_CONFIG_KEY = "partners_bet_per_level";

    private Client client = null!;

    public PartnersMiniGame? MiniGame { get; private set; }
    public PartnersStructure FullConfig { get; private set; } = null!;
    public PartnersConfig Config => FullConfig.config!;
    public PartnershipScoresHandler Scores { get; private set; } = null!;

    /// <summary>The milestones on the way to a finished house, which are the same for all houses.</summary>
    public TrailProgress TrailProgress { get; private set; } = null!;
    public TrailGameConfig TrailGameConfig => Config.trail_config;
    public string BetConfigKey => BET_CONFIG_KEY;
    public string VCMultipliersId => Config.vcmultipliers_id;
    public string CurrencyId => CURRENCY_ID;
    public int TrailLength => FullConfig.trail_length;

    /// <summary>The assets of the wheel, and of the land with the houses.</summary>
    public PartnersArt Art { get; private set; } = new();

    /// <summary>All houses are built.</summary>
    public bool IsCompleted => Scores.PartnerUserIds.Count >= Config.partners_count && Scores.PartnerUserIds.All(IsBuilt);

    public bool IsBuilt(string partnerUserId) => TrailProgress.IsCompleted(Scores.GetPartnershipScore(partnerUserId)?.Location ?? 0);

    /// <summary>Opens a match and joins it. All houses start with the server's progress.</summary>
    public async Task<PartnersMiniGame> CreateMiniGame()
    {
        MiniGame?.LeaveMatch();
        var match = new PartnersMiniGame(client, await client.CreateMinigame(PARTNERS_TICKET_ID), Scores, TrailProgress);
        await match.Join();
        return MiniGame = match;
    }

    /// <summary>Leaves the match. Ends when the server has confirmed it, or doesn't answer.</summary>
    public Task QuitMiniGame()
    {
        PartnersMiniGame? match = MiniGame;
        MiniGame = null;
        return match?.QuitGame() ?? Task.CompletedTask;
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        FullConfig = Json.Read<PartnersStructure>(res)!;
        Art = Json.Read<Decoration>(res)!.art;
        Take(FullConfig, config);
        TrailProgress = new TrailProgress(TrailLength, FullConfig.pattern_length, TrailGameConfig.path_pattern, TrailGameConfig.trail_milestones);
        Scores = new PartnershipScoresHandler(config.partnershipScoreEventState);
        await TakeBar(FullConfig.GaeBase, config);
        return config.serverTime;
    }

    private sealed class Decoration
    {
        public PartnersArt art { get; set; } = new();
    }
}
