namespace Kestrane.Server;

/// <summary>Checks the bets that the game reports.</summary>
internal sealed class Bets(Economy economy, Boosters boosters)
{
    /// <summary>
    /// Returns the reported bet, or the highest that the player can have chosen. Energy limits the bet only when it is chosen, and the player
    /// can keep it with less. As reports may arrive late and in another order, the last turns are taken into account too. After a booster or
    /// on a new level, the player may keep a bet that isn't on the table.
    /// </summary>
    /// <param name="available">The player's present energy.</param>
    public int Cut(PlayerSession player, int bet, long available, IReadOnlyList<Turn> lastTurns)
    {
        string? table = boosters.BetTable(player);
        long steps = lastTurns.Select(turn => turn.Steps).Append(available).Max();
        int highest = lastTurns.Select(turn => turn.Bet).Append(economy.HighestBet(player.Level, steps, table)).Max();
        return Math.Clamp(bet, 1, highest);
    }
}
