namespace Kestrane.Ombrix;

/// <summary>How far the player is.</summary>
/// <param name="Current">Which one hangs there, from 0 on.</param>
/// <param name="Count">All that there are.</param>
/// <param name="Goal">Hits that it takes.</param>
/// <param name="Prize">What is in it.</param>
public sealed record HitState(int Current, int Count, int Score, int Goal, IReadOnlyDictionary<string, object?> Prize)
{
    /// <summary>The run of the event, and the place in it.</summary>
    public string Id { get; init; } = "";

    /// <summary>What it is hit with.</summary>
    public string Currency { get; init; } = "";

    public bool IsLast => Current == Count - 1;
}
