namespace Kestrane.Server;

/// <summary>
/// Opens and plays the matches of an event's mini-game. Every class that implements it is found and asked, each time within one transaction.
/// </summary>
public interface IMinigameHost : IMatchHost
{
    /// <summary>Returns the id of the match to join; null when the ticket is for another game, or when the player may not play now.</summary>
    string? Open(PlayerSession player, string ticket);

    /// <summary>
    /// Returns the id of a match that continues the ended one; null when that one belongs to another game. The player's game doesn't read the
    /// state again, so the state must stay the same.
    /// </summary>
    string? Reopen(PlayerSession player, string match, string type);
}
