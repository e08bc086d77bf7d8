using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// A way up a river, in several phases. Treasures on pillars fill a bar that brings spins of the wheel; the moves are made in
/// <see cref="TrailMatches"/>.
/// </summary>
internal sealed class LotusTrail : TimedEvent, IActionListener, IOutcomeSource
{
    /// <summary>What each phase begins with.</summary>
    private const int FIRST_SPINS = 3;

    /// <summary>What the game has found in time counts, however long its answer has been on the way.</summary>
    private static readonly TimeSpan LATE = TimeSpan.FromMinutes(5);

    /// <summary>Whoever is on the river when the event ends may stay until the next one is about to begin.</summary>
    private static readonly TimeSpan LONGEST_STAY = TimeSpan.FromMinutes(55);

    /// <summary>Of forty pillars.</summary>
    private static readonly Dictionary<string, double> treasures = new()
    {
        ["trail_collectable_small"] = 2,
        ["trail_collectable_medium"] = 1,
        ["trail_collectable_large"] = 1,
    };

    private readonly PointBars bars;
    private readonly GaeBaseServerData bar;
    private readonly TrailPhase[] phases;

    public LotusTrail(EventFrame frame, PointBars bars) : base(frame, "Trail", "trail/event")
    {
        this.bars = bars;
        bar = EventContent.ReadBar(Template["GaeBase"]!);
        phases = [.. Template["phases"]!.AsArray().Select(milestones => new TrailPhase(Template, Template["config"]!["game_config"]!, milestones!))];
    }

    public override string Currency => "TS";
    public override BarToken Token => new(Currency, PerHundred: 1.5);

    /// <summary>How coins grow with the level.</summary>
    public string Multipliers => Template["vcmultipliers_id"]!.GetValue<string>();

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => GivesCurrency(player) ? treasures : new Dictionary<string, double>();

    /// <summary>At the end of the last phase there is nothing left to spin for.</summary>
    public override bool GivesCurrency(PlayerSession player) => Open(player) is { } run && !IsOver(Read<Progress>(player, run));

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && treasures.ContainsKey(found))
            PointBars.Tell(turn, Id, Collect(player, found, turn.Bet));
    }

    /// <summary>The run that the player is in, and how far she is.</summary>
    public (EventRun Run, Progress Progress)? Find(PlayerSession player) => Find(player, LONGEST_STAY);

    public TrailPhase PhaseOf(Progress progress) => phases[progress.Phase - 1];

    public void Save(PlayerSession player, EventRun run, Progress progress) => Write(player, run, progress);

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress? progress = Read<Progress>(pull.Player, run);
        if (progress == null)
        {
            // Spins of the last run are worth nothing any more.
            Write(pull.Player, run, progress = new Progress());
            pull.Player.Balances[Currency] = FIRST_SPINS;
        }
        else if (IsAtEnd(progress) && progress.Phase < phases.Length)
        {
            Write(pull.Player, run, progress = progress with { Phase = progress.Phase + 1, Location = 0 });
            pull.Player.Balances[Currency] += FIRST_SPINS;
        }

        entry.Configuration.Remove("phases");
        entry.Configuration["config"]!["game_config"]!["trail_milestones"] = PhaseOf(progress).Milestones.DeepClone();
        entry.Score = progress.Location;
        entry.GaeScore = progress.Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        (entry.IsConsecutive, entry.ChainIndex, entry.ChainTotal) = (true, progress.Phase, phases.Length);
        return true;
    }

    private (EventRun Run, Progress Progress)? Find(PlayerSession player, TimeSpan late) =>
        (Open(player) ?? Open(player, Frame.Now - late)) is { } run && Read<Progress>(player, run) is { } progress ? (run, progress) : null;

    private bool IsAtEnd(Progress progress) => PhaseOf(progress).Trail.IsCompleted(progress.Location);

    private bool IsOver(Progress? progress) => progress != null && progress.Phase == phases.Length && IsAtEnd(progress);

    private BarGain? Collect(PlayerSession player, string treasure, int bet)
    {
        if (Find(player, LATE) is not (var run, var progress) || IsOver(progress))
            return null;

        long points = (long)bar.rewards!.Find(reward => reward.id == treasure)!.value * bet;
        BarGain gain = bars.Add(player, bar, progress.Points, points);
        Write(player, run, progress with { Points = gain.Total });
        return gain;
    }

    /// <param name="Points">On the bar that brings spins.</param>
    /// <param name="Phase">From 1 on.</param>
    /// <param name="Match">In which the moves are made now.</param>
    internal sealed record Progress(int Points = 0, int Phase = 1, int Location = 0, string? Match = null);
}
