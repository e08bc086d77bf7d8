using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Rockets whose prizes grow each second, until they burst. The server draws that second before the start and tells the game, so a modified
/// game could make use of it. Therefore the game has to report at once when the player leaves a rocket, and nothing is paid beyond the
/// flight's end or ahead of the server's clock.
/// </summary>
internal sealed class Rockets : TimedEvent, IMinigameHost, IOutcomeSource, ILoginStep
{
    private const string TICKET = "rocket_event", TREASURE = "rocket_collectable", BETS = "rocket_bet_per_level";
    private const long LAUNCH = 1, END = 2, QUIT = 4, LEAVE = 5;

    /// <summary>The document with the player's present or last flight.</summary>
    internal const string FLIGHT = "rocket_flight";

    /// <summary>How many of forty pillars hold a treasure of the event.</summary>
    private const int PILLARS = 7;

    /// <summary>How late the game can report that the player has left a rocket, for example after a lost connection.</summary>
    private static readonly TimeSpan slowLine = TimeSpan.FromMinutes(2);

    private readonly PointBars bars;
    private readonly Prizes prizes;
    private readonly Economy economy;
    private readonly Actions actions;
    private readonly GaeBaseServerData bar;

    public Rockets(EventFrame frame, PointBars bars, Prizes prizes, Economy economy, Actions actions) : base(frame, "Rocket", "rocket/event")
    {
        (this.bars, this.prizes, this.economy, this.actions) = (bars, prizes, economy, actions);
        bar = EventContent.ReadBar(Template["GaeBase"]!);
        JsonNode config = Template["config"]!;
        Course = new RocketCourse(
            config["max_prizes"].Deserialize<Dictionary<string, long>>()!, config["max_time_seconds"]!.GetValue<int>(),
            config["max_altitude"]!.GetValue<double>(), config["gae_best_cashout_altitude"]!.GetValue<double>(),
            config["exponent_prize_ratio"]!.GetValue<double>());
        if (Course.Ratio <= 1.0)
            throw new InvalidDataException("The prizes of rockets have to grow");
        if (Course.MaxTimeSeconds < RocketCourse.SHORTEST)
            throw new InvalidDataException($"\"max_time_seconds\" is at least {RocketCourse.SHORTEST}");
        if (Course.MaxPrizes.Count == 0 || Course.MaxPrizes.Values.Any(prize => prize <= 0))
            throw new InvalidDataException("The prizes of a rocket have to be above 0");
    }

    public override string Currency => Currencies.ROCKETS;
    public RocketCourse Course { get; }

    /// <summary>The player's points on the event's bar; 0 for players who don't take part.</summary>
    public int PointsOf(PlayerSession player) => FindBegun(player) is { } run ? Read<Progress>(player, run)!.Points : 0;

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        Open(player) != null ? new Dictionary<string, double> { [TREASURE] = PILLARS } : [];

    public string? Open(PlayerSession player, string ticket) => ticket == TICKET && FindBegun(player) is { } run ? MatchOf(player, run) : null;

    /// <summary>Returns the same match: it outlasts the server's restarts.</summary>
    public string? Reopen(PlayerSession player, string match, string type) => type == Id && FindBegun(player, match) != null ? match : null;

    public object? Join(PlayerSession player, string match) => FindBegun(player, match) == null ? null : new { };

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) =>
        FindBegun(player, match) == null ? null : request.Operation switch
        {
            LAUNCH => new MatchReply(
                LAUNCH, new { secondsTillExplode = Launch(player, economy.CheckBet(player.Level, request.Read<int>("rocketBet"), BETS)) }),
            LEAVE => new MatchReply(LEAVE, Leave(player, request)),
            END => new MatchReply(END, new { gaePrizeBundles = End(player, request) }),
            QUIT => new MatchReply(QUIT, Quit(player)),
            _ => throw Refusal.Invalid("Rockets have no such operation"),
        };

    /// <summary>Pays an interrupted flight. After a restart, the game doesn't report it any more.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) => Settle(player);

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.GaeScore = ReadOrBegin(pull.Player, run, new Progress(Points: 0), Template["start"]!.GetValue<int>()).Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        return true;
    }

    private int Launch(PlayerSession player, int bet)
    {
        Settle(player);
        actions.Take(player, Currency, bet);
        int lastSecond = Course.DrawLastSecond(player.Luck("rocket").NextDouble());
        player.Write(FLIGHT, new Flight(bet, lastSecond) { Start = Frame.Now });
        return lastSecond;
    }

    private object Leave(PlayerSession player, MatchRequest request)
    {
        if (player.Read<Flight>(FLIGHT) is { Won: null, Left: null } flight)
            player.Write(FLIGHT, flight with { Left = CheckSecond(flight, request) });
        return new { };
    }

    /// <summary>
    /// Returns the second in which the player left, limited to the seconds that have begun. A report that arrives too late counts like an
    /// interrupted flight.
    /// </summary>
    private int CheckSecond(Flight flight, MatchRequest request)
    {
        int second = request.Read<int>("cashoutSeconds");
        if (flight.Start is not { } start)
            return second;

        TimeSpan passed = Frame.Now - start;
        return Math.Min(second, passed > TimeSpan.FromSeconds(second) + slowLine ? RocketCourse.SHORTEST : (int)passed.TotalSeconds + 1);
    }

    /// <summary>Ends the flight, and returns the prizes. A repeated request gets the same answer.</summary>
    private List<PrizeBundle> End(PlayerSession player, MatchRequest request)
    {
        if (player.Read<Flight>(FLIGHT) is not { } flight)
            return [];

        int? left = flight.Left ?? (request.Data["prizes"] is JsonObject { Count: > 0 } ? CheckSecond(flight, request) : null);
        return flight.Won ?? Pay(player, flight, left);
    }

    private object Quit(PlayerSession player)
    {
        Settle(player);
        return new { };
    }

    /// <summary>
    /// Pays an interrupted flight as if the player had left before any rocket can burst. That is worth as much as a rocket brings on average.
    /// </summary>
    private void Settle(PlayerSession player)
    {
        if (player.Read<Flight>(FLIGHT) is { Won: null } flight)
            Pay(player, flight, flight.Left ?? RocketCourse.SHORTEST);
        player.Write<Flight>(FLIGHT, null);
    }

    /// <param name="left">The second in which the player left the rocket; null if they didn't. The rocket may have burst before.</param>
    /// <returns>The prizes that the points have reached.</returns>
    private List<PrizeBundle> Pay(PlayerSession player, Flight flight, int? left)
    {
        int? second = left >= RocketCourse.SHORTEST && left <= flight.LastSecond ? left : null;
        if (second is { } taken)
        {
            foreach ((string code, long amount) in RocketCourse.Multiply(Course.PrizesAt(taken, Scale), flight.Bet))
                actions.Give(player, code, amount);
        }

        List<PrizeBundle> won = [];
        if (FindBegun(player) is { } run)
        {
            int total = Read<Progress>(player, run)!.Points;
            int points = Course.CountPoints(PointBars.Fill(bar, total), second is { } high ? Course.AltitudeAt(high) : null, flight.Bet);
            BarGain gain = bars.Add(player, bar, total, points);
            Write(player, run, new Progress(gain.Total));
            won = gain.Stops.ConvertAll(stop => EventPrizes.Join(stop));
        }

        player.Write(FLIGHT, flight with { Won = won });
        return won;

        long Scale(string code, long amount) => PrizeScaling.Scale(prizes.For(player), bar.vcmultipliers_id, player.Level, code, amount);
    }

    internal sealed record Progress(int Points);

    /// <param name="LastSecond">The last second before the rocket bursts.</param>
    /// <param name="Won">The prizes that the points have reached; null until the flight is over and paid.</param>
    internal sealed record Flight(int Bet, int LastSecond, List<PrizeBundle>? Won = null)
    {
        public DateTimeOffset? Start { get; init; }

        /// <summary>The second in which the player has left the rocket.</summary>
        public int? Left { get; init; }
    }
}
