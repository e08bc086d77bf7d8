namespace Kestrane.Server;

/// <summary>A friend or neighbour with whom the player builds a house.</summary>
/// <param name="Since">The time at which they agreed on it.</param>
/// <param name="Score">The player's own points.</param>
/// <param name="Seen">The partner's points that the player has seen.</param>
internal sealed record Partner(string Id, DateTimeOffset Since, int Score = 0, int Seen = 0)
{
    /// <summary>The house's progress as the player has seen it.</summary>
    public int Location => Score + Seen;
}
