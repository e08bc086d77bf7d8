namespace Kestrane.Server;

/// <summary>Knows which bets the player can have chosen.</summary>
internal sealed class Bets(Economy economy, Boosters boosters)
{
    /// <summary>
    /// Cuts a reported bet down. A bet is opened by the steps at the moment of its choice, and can be played on with fewer. As
    /// reports may come late and in another order, all of the last turns speak for it. After a booster, or on a new level, the player may
    /// keep a bet that the table doesn't list.
    /// </summary>
    /// <param name="available">The steps that the player has now.</param>
    public int Cut(PlayerSession player, int bet, long available, IReadOnlyList<Turn> lastTurns)
    {
        string? table = boosters.BetTable(player);
        long steps = lastTurns.Select(turn => turn.Steps).Append(available).Max();
        int highest = lastTurns.Select(turn => turn.Bet).Append(economy.HighestBet(player.Level, steps, table)).Max();
        return Math.Clamp(bet, 1, highest);
    }
}
