using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Throws the dice for those who visit the picnic, and pays what the throws bring. The game credits the same on its own.</summary>
internal sealed class DiceMatches(Picnic picnic, Economy economy, PointBars bars, EventPrizes eventPrizes, Prizes prizes, Actions actions) : IMinigameHost
{
    private const string TICKET = "dice_event", TYPE = "Dice", REGULAR_BETS = "dice_bet_per_level", GOLDEN_BETS = "golden_dice_bet_per_level";
    private const long THROW = 1, QUIT = 2;

    /// <summary>It takes the place of an older one.</summary>
    public string? Open(PlayerSession player, string ticket) => ticket == TICKET ? Begin(player) : null;

    public string? Reopen(PlayerSession player, string match, string type) =>
        type == TYPE && picnic.Find(player)?.Progress.Match == match ? Begin(player) : null;

    public object? Join(PlayerSession player, string match) => Find(player, match) is (_, { Board: var board })
        ? new
        {
            location = board.Location,
            is_golden_board = board.IsGolden,
            gae_scores = new Dictionary<string, int> { [DiceBoard.GEMS] = board.Score },
            board_config = picnic.Rules.Tiles(board.IsGolden),
        }
        : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => Find(player, match) is not { } found ? null : request.Operation switch
    {
        THROW => new MatchReply(THROW, Throw(player, found.Run, found.Progress, ReadBet(player, found.Progress.Board, request.Data))),
        QUIT => new MatchReply(QUIT, new { }),
        _ => throw Refusal.Invalid("The board knows no such move"),
    };

    private (EventRun Run, Picnic.Progress Progress)? Find(PlayerSession player, string match) =>
        picnic.Find(player) is { } found && found.Progress.Match == match ? found : null;

    private string? Begin(PlayerSession player)
    {
        if (picnic.Find(player) is not (var run, var progress))
            return null;

        string match = $"dice-{Guid.NewGuid():N}";
        picnic.Save(player, run, progress with { Match = match });
        return match;
    }

    private int ReadBet(PlayerSession player, DiceBoard board, JsonObject data) =>
        data["bet"] is JsonValue value && value.TryGetValue(out int bet) && bet > 0
        && economy.BetOnTable(player.Level, bet, board.IsGolden ? GOLDEN_BETS : REGULAR_BETS) == bet
            ? bet : throw Refusal.Invalid("There is no such bet");

    private object Throw(PlayerSession player, EventRun run, Picnic.Progress progress, int bet)
    {
        actions.Take(player, picnic.Currency, bet);
        (DiceRules rules, DiceBoard board) = (picnic.Rules, progress.Board);
        BoardConfig tiles = rules.Tiles(board.IsGolden);
        GaeBaseServerData bar = rules.Bar(board.IsGolden);
        DiceThrow thrown = board.Walk(RollDie() + RollDie(), bet, rules.Length, tiles, rules.Goal);

        foreach ((string code, uint amount) in thrown.Reward?.prize_bundle.virtual_currencies ?? [])
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(prizes.Multipliers, rules.TilePrizes, player.Level, code, amount), bet));
        bars.Add(player, bar, board.Score, thrown.Points);
        if (thrown.IsCompleted)
            eventPrizes.Pay(player, rules.GrandPrize, bar.vcmultipliers_id);

        picnic.Save(player, run, progress with { Board = thrown.After });
        return new { location = thrown.Tile, reward = thrown.Reward, board_config = tiles, board_completed = thrown.IsCompleted };
    }

    private static int RollDie() => Random.Shared.Next(1, 7);
}
