using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Counts turns on the main board. The game has shown a turn's cost and coins before it reports the turn, so a report is never refused.
/// Impossible amounts are reduced to possible ones.
/// </summary>
internal sealed class Turns(
    Economy economy, Energy energy, Bets bets, Outcomes outcomes, ValidatedTutorial tutorial, Catalog catalog, Actions actions)
{
    private const string DOCUMENT = "turns";

    /// <summary>The number of stored turns. A turn is repeated before the next ones follow, so a few are enough.</summary>
    private const int REMEMBERED = 5;

    private const int MAX_ID_LENGTH = 256;

    [Procedure("ProcessTurn")]
    public TurnReply ProcessTurn(PlayerSession player, TurnRequest request)
    {
        if (request.TransactionId.Length > MAX_ID_LENGTH)
            throw Refusal.Invalid("The turn's id is too long");

        return Transactions.Once<Turn>(player, DOCUMENT, REMEMBERED, request.TransactionId, lastTurns => Count(player, request, lastTurns)).Reply;
    }

    /// <summary>Does nothing: the coins of a turn are counted with its own report, and the game can't claim others here.</summary>
    [Procedure("CompleteTurn")]
    public void CompleteTurn(PlayerSession player)
    {
    }

    private Turn Count(PlayerSession player, TurnRequest request, IReadOnlyList<Turn> lastTurns)
    {
        bool isLite = LiteMode.IsOn(player);
        long steps = isLite ? 0 : energy.Available(player);
        int bet = isLite ? 0 : bets.Cut(player, request.Bet, steps, lastTurns);
        int paid = isLite ? LiteMode.Spend(player) : energy.Spend(player, bet, request.SecondsSinceStart);
        long left = player.Balances[isLite ? Currencies.LITE_STEPS : Currencies.STEPS];
        TurnReply reply = Play(player, request, isLite ? 1 : player.Level, paid) with
        {
            Steps = (request.Steps ?? left) == left ? null : left,
            Bet = paid < request.Bet ? paid : null,
        };
        return new Turn(request.TransactionId, reply, bet, steps);
    }

    /// <param name="level">The player's level during the turn, which determines the value of coins.</param>
    /// <param name="bet">The part of the bet that the player could pay.</param>
    private TurnReply Play(PlayerSession player, TurnRequest request, int level, int bet)
    {
        player.Statistics.Add("steps", 1);

        if (request.Collectables is not [{ ItemId: { } found }, ..])
            return Tell(player, new TurnPlayed(bet, null, 0), []);

        player.Balances.Add(Currencies.COINS, TurnCoins.Won(CoinsOfGap(request.Coins), economy.CoinValue(level), bet));
        List<Outcome> next = [];
        string revealed;
        bool isReplaced = false;
        if (request.IsInValidatedTutorial && tutorial.IsRunning(player))
            revealed = tutorial.Complete(player, found, bet);
        else
        {
            (revealed, next) = outcomes.Reveal(player, found, bet);
            isReplaced = revealed != found;
        }

        // Raids are paid when they have been played, and cards depend on those that the player has.
        long coins = OutcomeIds.IsRaid(revealed) || catalog[revealed].ItemClass != Catalog.TREASURE_CLASS
            ? 0 : Collect(player, catalog[revealed], level, bet);
        return Tell(player, new TurnPlayed(bet, revealed, coins), next) with { Found = isReplaced ? revealed : null };
    }

    private TurnReply Tell(PlayerSession player, TurnPlayed turn, List<Outcome> next)
    {
        actions.Tell(player, turn);
        return new TurnReply(next) { More = turn.Reply };
    }

    private static int CoinsOfGap(TurnRequest.Won? coins) =>
        coins is { ItemId: Currencies.COINS, Amount: > 0 } ? Math.Clamp(coins.Amount, TurnCoins.MIN_PER_GAP, TurnCoins.MAX_PER_GAP) : 0;

    /// <summary>Pays the treasure, and returns the number of coins in it.</summary>
    private long Collect(PlayerSession player, CatalogItem collectable, int level, int bet)
    {
        long coins = 0;
        foreach ((string code, long amount) in economy.ContentOf(collectable, level))
        {
            long won = Amounts.Times(amount, bet);
            switch (code)
            {
                case Currencies.COINS:
                    coins = won;
                    actions.Give(player, code, won);
                    break;
                case Currencies.SHIELDS:
                    (long shields, long steps) = Shields.Split(player.Balances[code], won);
                    actions.Give(player, code, shields);
                    actions.Give(player, Currencies.STEPS, steps);
                    break;
                default:
                    actions.Give(player, code, won);
                    break;
            }
        }
        return coins;
    }
}
