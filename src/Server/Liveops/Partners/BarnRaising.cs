using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Friends build houses, two for each. Treasures on pillars fill a bar that brings spins of the wheel; the building itself is done in
/// <see cref="PartnersMatches"/>, and who builds with whom is agreed in <see cref="Partnerships"/>.
/// </summary>
internal sealed class BarnRaising : TimedEvent, IActionListener, IOutcomeSource
{
    /// <summary>What everybody begins with.</summary>
    private const int FIRST_SPINS = 5;

    /// <summary>
    /// A neighbour does this much for a house, in so many portions, and is done so long before the end. Whoever is asked later has half of
    /// the time that is left.
    /// </summary>
    private const int NEIGHBOURS_SHARE = 100, PORTIONS = 10;
    private static readonly TimeSpan SPARE = TimeSpan.FromHours(12);

    /// <summary>What the game has found in time counts, however long its answer has been on the way.</summary>
    private static readonly TimeSpan LATE = TimeSpan.FromMinutes(5);

    /// <summary>Whoever builds when the event ends may stay until the next one is about to begin.</summary>
    private static readonly TimeSpan LONGEST_STAY = TimeSpan.FromMinutes(55);

    /// <summary>Of forty pillars.</summary>
    private static readonly Dictionary<string, double> treasures = new()
    {
        ["partners_collectable_small"] = 2,
        ["partners_collectable_medium"] = 1,
        ["partners_collectable_large"] = 1,
    };

    private readonly PointBars bars;
    private readonly Neighbours neighbours;
    private readonly GaeBaseServerData bar;

    public BarnRaising(EventFrame frame, PointBars bars, Neighbours neighbours) : base(frame, "Partners", "partners/event")
    {
        (this.bars, this.neighbours) = (bars, neighbours);
        bar = EventContent.ReadBar(Template["GaeBase"]!);
        House = new TrailPhase(Template, Template["config"]!["trail_config"]!, Template["config"]!["trail_config"]!["trail_milestones"]!);
        GrandPrize = Template["config"].Deserialize<GrandPrizes>(Json.OPTIONS)!;
        Count = Template["config"]!["partners_count"]!.GetValue<int>();
    }

    public override string Currency => "PS";
    public override BarToken Token => new(Currency, PerHundred: 3);

    /// <summary>The way from the first plank to the roof.</summary>
    public TrailPhase House { get; }

    /// <summary>So many houses there are to build.</summary>
    public int Count { get; }

    /// <summary>For all houses together.</summary>
    public GrandPrizes GrandPrize { get; }

    /// <summary>How coins grow with the level.</summary>
    public string Multipliers => Template["config"]!["vcmultipliers_id"]!.GetValue<string>();

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => GivesCurrency(player) ? treasures : new Dictionary<string, double>();

    /// <summary>When all houses stand there is nothing left to spin for.</summary>
    public override bool GivesCurrency(PlayerSession player) => Open(player) is { } run && !(Read<Progress>(player, run) is { } progress && IsComplete(progress));

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && treasures.ContainsKey(found))
            PointBars.Tell(turn, Id, Collect(player, found, turn.Bet));
    }

    /// <summary>The run that the player is in, and how far she is.</summary>
    public (EventRun Run, Progress Progress)? Find(PlayerSession player) => Find(player, LONGEST_STAY);

    public void Save(PlayerSession player, EventRun run, Progress progress) => Write(player, run, progress);

    public bool IsComplete(Progress progress) =>
        progress.Partners.Count >= Count && progress.Partners.TrueForAll(partner => House.Trail.IsCompleted(partner.Location));

    /// <summary>What the other one has really done, whether the player has seen it or not.</summary>
    public int ScoreOf(PlayerSession player, EventRun run, Partner partner)
    {
        if (neighbours.Find(partner.Id) == null)
            return player.Players.Find(partner.Id) is { } other ? Read<Progress>(other, run)?.Find(player.Id)?.Score ?? 0 : 0;

        TimeSpan left = run.End - partner.Since, needed = left > 2 * SPARE ? left - SPARE : left / 2;
        return needed <= TimeSpan.Zero ? 0 : (int)Math.Clamp((Frame.Now - partner.Since) / needed * PORTIONS, 0, PORTIONS) * NEIGHBOURS_SHARE / PORTIONS;
    }

    /// <summary>All houses, as the game reads them.</summary>
    public Dictionary<string, object> Describe(PlayerSession player, EventRun run, Progress progress) => progress.Partners.ToDictionary(
        partner => partner.Id,
        object (partner) => new
        {
            userScore = partner.Score,
            lastSeenPartnerScore = partner.Seen,
            currentPartnerScore = Math.Max(partner.Seen, ScoreOf(player, run, partner)),
        });

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress? progress = Read<Progress>(pull.Player, run);
        if (progress == null)
        {
            // Spins of the last run are worth nothing any more.
            Write(pull.Player, run, progress = new Progress());
            pull.Player.Balances[Currency] = FIRST_SPINS;
        }

        // A running one would begin anew within a minute.
        entry.Status = IsComplete(progress) ? EventEntry.FINISHED : EventEntry.RUNNING;
        entry.GaeScore = progress.Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        entry.Partnerships = new
        {
            partnership_scores = Describe(pull.Player, run, progress),
            partner_user_ids = progress.Partners.Select(partner => partner.Id),
        };
        return true;
    }

    private (EventRun Run, Progress Progress)? Find(PlayerSession player, TimeSpan late) =>
        (Open(player) ?? Open(player, Frame.Now - late)) is { } run && Read<Progress>(player, run) is { } progress ? (run, progress) : null;

    private BarGain? Collect(PlayerSession player, string treasure, int bet)
    {
        if (Find(player, LATE) is not (var run, var progress) || IsComplete(progress))
            return null;

        long points = (long)bar.rewards!.Find(reward => reward.id == treasure)!.value * bet;
        BarGain gain = bars.Add(player, bar, progress.Points, points);
        Write(player, run, progress with { Points = gain.Total });
        return gain;
    }

    /// <param name="Points">On the bar that brings spins.</param>
    /// <param name="Match">In which the building is done now.</param>
    internal sealed record Progress(int Points, List<Partner> Partners, string? Match = null)
    {
        public Progress() : this(0, [])
        {
        }

        public Partner? Find(string id) => Partners.Find(partner => partner.Id == id);

        public Progress With(Partner changed) => this with { Partners = Partners.ConvertAll(partner => partner.Id == changed.Id ? changed : partner) };
    }

    internal sealed class GrandPrizes
    {
        public PrizeBundle grand_prize_bundle { get; set; }
        public PrizeBundle backup_grand_prize_bundle { get; set; }
    }
}
