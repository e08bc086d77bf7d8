namespace Kestrane.Server;

/// <summary>All contests share one place on the game's board. While one has a result that the player hasn't seen, no other begins.</summary>
internal interface IContest
{
    /// <summary>Whether a contest has ended and the player hasn't seen its result yet, or hasn't collected the prize.</summary>
    bool HasResult(PlayerSession player);
}
