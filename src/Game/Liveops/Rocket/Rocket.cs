namespace Kestrane.Tolvik;

/// <summary>A run of the event in which rockets gain value every second, until they burst.</summary>
public sealed class Rocket : BarLiveopsEvent<Rocket>
{
    public const string SOCIAL_GAME_ID = "Rocket";

    private const string ROCKET_TICKET_ID = "rocket_event";

    private Client client = null!;

    public RocketCourse Course { get; private set; } = null!;

    /// <summary>The assets of the launch pad and of the rocket.</summary>
    public string GroundImageAddress { get; private set; } = "";
    public string RocketGameObjectAddress { get; private set; } = "";

    /// <summary>The pictures of the event's bar. The first one shows its points.</summary>
    public List<Dictionary<string, object?>> BarImages => DynamicImages.FindAll(image => image.GetValueOrDefault("id") as string != "badge");

    /// <summary>Opens a match for a visit, and joins it.</summary>
    public async Task<RocketMiniGame> CreateRocketMiniGame(Catalog catalog, int level)
    {
        var match = new RocketMiniGame(
            client, await client.CreateMinigame(ROCKET_TICKET_ID), Course, GaeBase,
            (code, amount) => catalog.Scale(GaeBase.VCMultipliersId, level, code, amount));
        await match.Join();
        return match;
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var settings = Json.Read<BarEventStructure<RocketConfig>>(res)!;
        Take(settings, config);
        await TakeBar(settings.GaeBase, config);

        RocketConfig own = settings.config!;
        this.client = client;
        Course = new RocketCourse(own.max_prizes, own.max_time_seconds, own.max_altitude, own.gae_best_cashout_altitude, own.exponent_prize_ratio);
        (GroundImageAddress, RocketGameObjectAddress) = (own.rocket_ground_image_address, own.rocket_gameObject_address);
        return config.serverTime;
    }

    private sealed class RocketConfig : LiveopsStructure
    {
        public Dictionary<string, long> max_prizes { get; set; } = [];
        public int max_time_seconds { get; set; }
        public double max_altitude { get; set; }
        public double gae_best_cashout_altitude { get; set; }
        public double exponent_prize_ratio { get; set; }
        public string rocket_ground_image_address { get; set; } = "";
        public string rocket_gameObject_address { get; set; } = "";
    }
}
