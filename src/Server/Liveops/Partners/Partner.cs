namespace Kestrane.Server;

/// <summary>A friend or neighbour with whom the player builds a house.</summary>
/// <param name="Since">When they have agreed on it.</param>
/// <param name="Score">What the player has done for it.</param>
/// <param name="Seen">What the player has seen the partner do.</param>
internal sealed record Partner(string Id, DateTimeOffset Since, int Score = 0, int Seen = 0)
{
    /// <summary>The house's progress as the player knows it.</summary>
    public int Location => Score + Seen;
}
