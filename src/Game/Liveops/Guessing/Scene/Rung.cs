namespace Kestrane.Ombrix;

/// <summary>A level of a guessing game.</summary>
/// <param name="Prize">For a right guess.</param>
/// <param name="HasMoreHats">There is one more to choose from than before.</param>
public sealed record Rung(IReadOnlyDictionary<string, object?> Prize, bool HasMoreHats = false);
