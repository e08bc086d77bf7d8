namespace Kestrane.Server;

/// <summary>
/// Decides what happens in one kind of match. Every class that implements it is found and asked, each time within one
/// transaction. Matches live in the players' documents, so that they outlast the server.
/// </summary>
public interface IMatchHost
{
    /// <summary>What the game starts from, or null when this host has no such match for the player.</summary>
    object? Join(PlayerSession player, string match);

    /// <summary>Carries out a request, or answers null when this host has no such match for the player.</summary>
    MatchReply? Handle(PlayerSession player, string match, MatchRequest request);
}
