namespace Kestrane.Ombrix;

/// <summary>The player's progress.</summary>
/// <param name="Current">The index of the current toy.</param>
/// <param name="Count">The number of toys.</param>
/// <param name="Goal">The hits that the toy takes.</param>
public sealed record HitState(int Current, int Count, int Score, int Goal, IReadOnlyDictionary<string, object?> Prize)
{
    /// <summary>Identifies the event's run and the toy.</summary>
    public string Id { get; init; } = "";

    /// <summary>The currency of the tools.</summary>
    public string Currency { get; init; } = "";

    public bool IsLast => Current == Count - 1;
}
