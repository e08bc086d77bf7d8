/*
 * Plays the event's two boards for a player: Describe shows the board they stand on, and Play
 * answers a throw or a quit. A throw takes its bet, walks the board, pays the tile, the bar and
 * the grand prize in that order, and saves the new board at the end. The rules and the saved
 * progress both come through the picnic.
 */
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Throws the dice for visitors of the picnic, and pays the rewards.</summary>
internal sealed class DiceMatches(Picnic picnic, Economy economy, PointBars bars, EventPrizes prizes, Actions actions)
    : SceneMatches<Picnic.Progress>(picnic, economy, "dice_event")
{
    private const string REGULAR_BETS = "dice_bet_per_level", GOLDEN_BETS = "golden_dice_bet_per_level";
    private const long THROW = 1, QUIT = 2;

    private readonly Picnic picnic = picnic;

    protected override object Describe(PlayerSession player, EventRun run, Picnic.Progress progress)
    {
        DiceBoard board = progress.Board;
        return new
        {
            location = board.Location,
            is_golden_board = board.IsGolden,
            gae_scores = new Dictionary<string, int> { [Currencies.DICE_BERRIES] = board.Score },
            board_config = picnic.Rules.Tiles(board.IsGolden),
        };
    }

    /// <summary>
    /// The bet is read before Throw runs, under the key of the board on which the player stands
    /// before the throw.
    /// </summary>
    protected override MatchReply Play(PlayerSession player, EventRun run, Picnic.Progress progress, MatchRequest request) => request.Operation switch
    {
        THROW => new MatchReply(
            THROW, Throw(player, run, progress, ReadBet(player, request, progress.Board.IsGolden ? GOLDEN_BETS : REGULAR_BETS))),
        QUIT => new MatchReply(QUIT, new { }),
        _ => throw Refusal.Invalid("The board has no such operation"),
    };

    private object Throw(PlayerSession player, EventRun run, Picnic.Progress progress, int bet)
    {
        actions.Take(player, picnic.Currency, bet);
        (DiceRules rules, DiceBoard board) = (picnic.Rules, progress.Board);
        // The tiles and the bar belong to the board before the throw. They still count for prizes
        // and the reply when the throw completes that board.
        BoardConfig tiles = rules.Tiles(board.IsGolden);
        GaeBaseServerData bar = rules.Bar(board.IsGolden);
        IPrizeCatalog open = prizes.For(player, Currencies.DICE_BERRIES);
        // The callback counts a tile's berries with the bet, but those in gifts without it: before
        // scaling by level, 5 berries at bet 3 count 15, and 5 in a gift stay 5.
        DiceThrow thrown = board.Walk(
            RollDie(player) + RollDie(player), rules.Length, tiles, rules.Goal,
            found => prizes.CountAll(player, Currencies.DICE_BERRIES, open.GetValidPrizeBundle(found), rules.TilePrizes, bet));

        if (thrown.Reward is { } found)
            prizes.Pay(player, open.GetValidPrizeBundle(found), rules.TilePrizes, bet);
        bars.Add(player, bar, board.Score, thrown.Points);
        if (thrown.IsCompleted)
            prizes.Pay(player, rules.GrandPrize, bar.vcmultipliers_id);

        picnic.Save(player, run, progress with { Board = thrown.After });
        return new { location = thrown.Tile, reward = thrown.Reward, board_config = tiles, board_completed = thrown.IsCompleted };
    }

    /// <summary>
    /// The upper bound of Next is exclusive, so a die shows 1 to 6. Two separate rolls make 7 the
    /// likeliest sum; one roll from 2 to 12 wouldn't.
    /// </summary>
    private static int RollDie(PlayerSession player) => player.Luck("dice").Next(1, 7);
}
