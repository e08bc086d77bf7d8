namespace Kestrane.Tolvik;

/// <param name="next_items">The usual outcomes ahead, as the player left them.</param>
public readonly record struct ExitLiteModeResult(List<BucketResult>? next_items);
