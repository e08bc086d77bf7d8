using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// A walk around a picnic by the throw of two dice. Treasures on pillars fill a bar that brings throws; the board itself is played in
/// <see cref="DiceMatches"/>.
/// </summary>
internal sealed class Picnic : TimedEvent, IActionListener, IOutcomeSource
{
    /// <summary>What everybody begins with.</summary>
    private const int FIRST_THROWS = 30;

    /// <summary>What the game has found in time counts, however long its answer has been on the way.</summary>
    private static readonly TimeSpan LATE = TimeSpan.FromMinutes(5);

    /// <summary>Of forty pillars.</summary>
    private static readonly Dictionary<string, double> treasures = new()
    {
        ["dice_collectable_small"] = 2,
        ["dice_collectable_medium"] = 1,
        ["dice_collectable_large"] = 1,
    };

    private readonly PointBars bars;
    private readonly GaeBaseServerData lobby;

    public Picnic(EventFrame frame, PointBars bars, Prizes prizes) : base(frame, "Dice", "dice/event")
    {
        this.bars = bars;
        lobby = EventContent.ReadBar(Template["gae_lobby"]!);
        Rules = new DiceRules(Template);
        foreach (GaeBaseServerData bar in (GaeBaseServerData[])[lobby, Rules.Bar(isGolden: false), Rules.Bar(isGolden: true)])
            BarRules.Check(bar, prizes.Multipliers);
    }

    public override string Currency => "DS";
    public override BarToken Token => new(Currency, PerHundred: 6);
    public DiceRules Rules { get; }

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        Open(player) != null ? treasures : new Dictionary<string, double>();

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && treasures.ContainsKey(found))
            PointBars.Tell(turn, Id, Collect(player, found, turn.Bet));
    }

    /// <summary>The run that the player is in, and how far she is; also while the last throw before its end is on its way.</summary>
    public (EventRun Run, Progress Progress)? Find(PlayerSession player) =>
        (Open(player) ?? Open(player, Frame.Now - LATE)) is { } run && Read<Progress>(player, run) is { } progress ? (run, progress) : null;

    public void Save(PlayerSession player, EventRun run, Progress progress) => Write(player, run, progress);

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress? progress = Read<Progress>(pull.Player, run);
        if (progress == null)
        {
            // Throws of the last run are worth nothing any more.
            Write(pull.Player, run, progress = new Progress());
            pull.Player.Balances[Currency] = FIRST_THROWS;
        }

        DiceBoard board = progress.Board;
        entry.GaeScore = progress.Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        entry.IsComplete = false;
        entry.CustomData = new JsonObject
        {
            ["is_golden_board"] = board.IsGolden,
            ["gae_scene_scores"] = new JsonObject { ["regular"] = board.IsGolden ? Rules.Goal : board.Score, ["golden"] = board.IsGolden ? board.Score : 0 },
        };
        return true;
    }

    private BarGain? Collect(PlayerSession player, string treasure, int bet)
    {
        if (Find(player) is not (var run, var progress))
            return null;

        long points = (long)lobby.rewards!.Find(reward => reward.id == treasure)!.value * bet;
        BarGain gain = bars.Add(player, lobby, progress.Points, points);
        Write(player, run, progress with { Points = gain.Total });
        return gain;
    }

    /// <param name="Points">On the bar that brings throws.</param>
    /// <param name="Match">In which the board is played now.</param>
    internal sealed record Progress(int Points, DiceBoard Board, string? Match = null)
    {
        public Progress() : this(0, new DiceBoard())
        {
        }
    }
}
