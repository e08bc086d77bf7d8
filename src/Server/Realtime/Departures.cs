using System.Collections.Concurrent;

namespace Kestrane.Server;

/// <summary>
/// Knows since when players have been away. Many only turn to something else, and their game stays connected behind it for hours.
/// </summary>
internal sealed class Departures(TimeProvider clock) : IActionListener
{
    /// <summary>Whoever does nothing for longer has gone; the game begins anew for them, too.</summary>
    private static readonly TimeSpan LONGEST_PAUSE = TimeSpan.FromHours(2);

    private readonly ConcurrentDictionary<string, DateTimeOffset> lastDeeds = [];

    /// <summary>Only what takes a hand. Prizes also come by themselves.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed or CurrencySpent)
            lastDeeds[player.Id] = clock.GetUtcNow();
    }

    /// <summary>The player's last connection has ended. Answers when she was last seen.</summary>
    public DateTimeOffset Leave(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow(), last = player.LastSeen;
        if (lastDeeds.TryRemove(player.Id, out DateTimeOffset deed) && deed > last)
            last = deed;

        return player.LastSeen = now - last > LONGEST_PAUSE ? last : now;
    }
}
