namespace Kestrane.Ombrix;

/// <summary>One of the things that the player chooses from, as it is shown before they are mixed.</summary>
/// <param name="Prize">All that it holds. A wrong one may hold something, too.</param>
public sealed record ShownChoice(bool IsWin, IReadOnlyDictionary<string, object?> Prize);
