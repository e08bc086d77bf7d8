namespace Kestrane.Server;

/// <summary>
/// Plays one kind of match. Every class that implements it is found and asked, each time within one transaction. Matches are stored in the
/// players' documents, so that they outlast the server's restarts.
/// </summary>
public interface IMatchHost
{
    /// <summary>Returns the state with which the game starts; null when this host has no such match for the player.</summary>
    object? Join(PlayerSession player, string match);

    /// <summary>Answers a request; null when this host has no such match for the player.</summary>
    MatchReply? Handle(PlayerSession player, string match, MatchRequest request);
}
