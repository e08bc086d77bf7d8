/*
 * Sets up the dice event and tells the game how far a player has come. The constructor reads the
 * rules from the template that the base class provides, so a configuration that can't be played
 * stops it there. DiceMatches then plays by these rules and saves each new Progress through this
 * class.
 */
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Players walk around a picnic by throwing two dice. Treasures on pillars fill a bar that brings throws. The board itself is played in
/// <see cref="DiceMatches"/>.
/// </summary>
internal sealed class Picnic : SceneEvent<Picnic.Progress>
{
    private const int FIRST_THROWS = 30;

    public Picnic(EventFrame frame, PointBars bars, Prizes prizes, EventPrizes contents)
        : base(frame, bars, "Dice", "dice/event", treasure: "dice_collectable", FIRST_THROWS, bar: "gae_lobby")
    {
        Rules = new DiceRules(Template, prize => contents.Contains(prize, Currencies.DICE_BERRIES));
        // EventContent checks just the bars under "GaeBase" or "gaeBase", so the lobby's bar and
        // those of both boards are checked here. Rules has to be set before.
        foreach (GaeBaseServerData bar in (GaeBaseServerData[])[Bar, Rules.Bar(isGolden: false), Rules.Bar(isGolden: true)])
            BarRules.Check(bar, prizes.Multipliers);
    }

    public override string Currency => Currencies.DICE_THROWS;
    public DiceRules Rules { get; }

    protected override void Describe(PlayerSession player, EventRun run, Progress progress, EventEntry entry)
    {
        DiceBoard board = progress.Board;
        entry.IsComplete = false;
        // The golden board comes after the first, so the first then shows its full goal. With a
        // goal of 500 and a score of 40, the scores are 40 and 0 on the first board, and 500 and
        // 40 on the golden one.
        entry.CustomData = new JsonObject
        {
            ["is_golden_board"] = board.IsGolden,
            ["gae_scene_scores"] =
                new JsonObject { ["regular"] = board.IsGolden ? Rules.Goal : board.Score, ["golden"] = board.IsGolden ? board.Score : 0 },
        };
    }

    internal sealed record Progress(int Points, DiceBoard Board, string? Match) : SceneProgress(Points, Match)
    {
        public Progress() : this(Points: 0, new DiceBoard(), Match: null)
        {
        }
    }
}
