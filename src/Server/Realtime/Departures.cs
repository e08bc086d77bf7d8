using System.Collections.Concurrent;

namespace Kestrane.Server;

/// <summary>
/// Finds out when players were last active. Many leave the game open in the background for hours, so the end of the connection doesn't tell.
/// </summary>
internal sealed class Departures(TimeProvider clock) : IActionListener
{
    /// <summary>After a longer pause, the player counts as away. The game restarts after such a pause, too.</summary>
    private static readonly TimeSpan longestPause = TimeSpan.FromHours(2);

    private readonly ConcurrentDictionary<string, DateTimeOffset> lastDeeds = [];

    /// <summary>Stores the time of actions that only the player can cause. Prizes can also arrive by themselves.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed or CurrencySpent)
            lastDeeds[player.Id] = clock.GetUtcNow();
    }

    /// <summary>Returns when the player was last active, even if the game is still connected.</summary>
    public DateTimeOffset LastActive(PlayerSession player) =>
        lastDeeds.TryGetValue(player.Id, out DateTimeOffset deed) && deed > player.LastSeen ? deed : player.LastSeen;

    /// <summary>Called when the player's last connection ends. Returns the time at which the player was last active.</summary>
    public DateTimeOffset Leave(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow(), last = LastActive(player);
        lastDeeds.TryRemove(player.Id, out _);
        return player.LastSeen = now - last > longestPause ? last : now;
    }
}
