namespace Kestrane.Tolvik;

/// <summary>What the server says to a turn.</summary>
/// <param name="next_items">Further outcomes.</param>
/// <param name="overrides">Outcomes ahead that give way to the default one.</param>
public readonly record struct ProcessTurnResult(List<BucketResult>? next_items, List<string>? overrides);
