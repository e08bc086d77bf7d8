namespace Kestrane.Server;

/// <summary>
/// Plays the matches of an event's mini-game, and opens them. Every class that implements it is found and asked, each time
/// within one transaction.
/// </summary>
public interface IMinigameHost : IMatchHost
{
    /// <summary>The id of a match to join, or null when the ticket is for another game or the player may not play now.</summary>
    string? Open(PlayerSession player, string ticket);

    /// <summary>
    /// The id of a match that continues the ended one, or null when that one belongs to another game. The player's game doesn't read the
    /// state again, so the state must stay the same.
    /// </summary>
    string? Reopen(PlayerSession player, string match, string type);
}
