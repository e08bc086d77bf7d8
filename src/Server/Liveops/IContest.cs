namespace Kestrane.Server;

/// <summary>All contests share one place on the game's board: as long as the result of one waits there, no other begins.</summary>
internal interface IContest
{
    /// <summary>One has ended, and the player doesn't know how, or hasn't collected what it has brought.</summary>
    bool HasResult(PlayerSession player);
}
