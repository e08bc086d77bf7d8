namespace Kestrane.Tolvik;

/// <summary>A planned outcome, as the server sends it.</summary>
/// <param name="type">The type, which names the provider that makes the outcome.</param>
public readonly record struct BucketResult(string id, string type);
