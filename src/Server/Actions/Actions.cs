using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Tells all listeners what players do.</summary>
internal sealed class Actions(Every<IActionListener> listeners)
{
    /// <summary>
    /// Tells the listeners of an action. In lite mode, missions count only purchases, and a finished island is the only other thing that happens.
    /// </summary>
    public void Tell(PlayerSession player, PlayerAction action)
    {
        if (LiteMode.IsOn(player))
        {
            action = action with { Counted = [.. action.Counted.Where(counted => counted.Type == PlayerActionType.PURCHASE)] };
            if (action.Counted.Length == 0 && action is not IslandCompleted)
                return;
        }

        foreach (IActionListener listener in listeners)
            listener.OnAction(player, action);
    }

    /// <summary>Adds to a balance, and tells the listeners. Only currencies that no mission counts are added without this method.</summary>
    public void Give(PlayerSession player, string code, long amount)
    {
        player.Balances.Add(code, amount);
        if (amount > 0)
            Tell(player, new CurrencyWon(code, amount));
    }

    /// <summary>Takes a price, or refuses when the player can't pay it.</summary>
    public void Take(PlayerSession player, string code, long amount)
    {
        player.Balances.Take(code, amount);
        if (amount > 0)
            Tell(player, new CurrencySpent(code, amount));
    }
}
