namespace Kestrane.Ombrix;

/// <summary>A choice as it is shown before the shuffle.</summary>
/// <param name="Prize">The content of the choice. A wrong one may hold a prize, too.</param>
public sealed record ShownChoice(bool IsWin, IReadOnlyDictionary<string, object?> Prize);
