using System.Collections.Concurrent;

namespace Kestrane.Server.Tests;

/// <summary>Remembers what players have done, and tells the game how many turns it has heard of.</summary>
internal sealed class HeardActions : IActionListener
{
    private readonly ConcurrentQueue<(string Player, PlayerAction Action)> heard = [];

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        heard.Enqueue((player.Id, action));
        if (action is TurnPlayed turn)
            turn.Reply["turns_heard"] = Of(player.Id).OfType<TurnPlayed>().Count();
    }

    public IEnumerable<PlayerAction> Of(string player) => heard.Where(entry => entry.Player == player).Select(entry => entry.Action);
}
