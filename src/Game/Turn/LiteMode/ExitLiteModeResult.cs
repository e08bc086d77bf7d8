namespace Kestrane.Tolvik;

/// <param name="next_items">The usual next outcomes, as they were before lite mode.</param>
public readonly record struct ExitLiteModeResult(List<BucketResult>? next_items);
