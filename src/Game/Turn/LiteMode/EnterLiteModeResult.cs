namespace Kestrane.Tolvik;

/// <summary>The server's grant to a player who has no energy left.</summary>
/// <param name="steps_count">Steps that count only while the mode lasts.</param>
/// <param name="next_items">The next outcomes, which replace the usual ones.</param>
public readonly record struct EnterLiteModeResult(long steps_count, List<BucketResult>? next_items);
