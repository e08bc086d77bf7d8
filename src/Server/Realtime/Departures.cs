using System.Collections.Concurrent;

namespace Kestrane.Server;

/// <summary>
/// Knows since when players have been away. Many only turn to something else, and their game stays connected behind it for hours.
/// </summary>
internal sealed class Departures(TimeProvider clock) : IActionListener
{
    /// <summary>After a longer pause the player counts as away; the game restarts by then, too.</summary>
    private static readonly TimeSpan LONGEST_PAUSE = TimeSpan.FromHours(2);

    private readonly ConcurrentDictionary<string, DateTimeOffset> lastDeeds = [];

    /// <summary>Counts only actions that need the player's hand. Prizes can also arrive without one.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed or CurrencySpent)
            lastDeeds[player.Id] = clock.GetUtcNow();
    }

    /// <summary>Also for players who are still connected, with the game in the background.</summary>
    public DateTimeOffset LastActive(PlayerSession player) =>
        lastDeeds.TryGetValue(player.Id, out DateTimeOffset deed) && deed > player.LastSeen ? deed : player.LastSeen;

    /// <summary>Called when the player's last connection ends. Returns when the player was last active.</summary>
    public DateTimeOffset Leave(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow(), last = LastActive(player);
        lastDeeds.TryRemove(player.Id, out _);
        return player.LastSeen = now - last > LONGEST_PAUSE ? last : now;
    }
}
