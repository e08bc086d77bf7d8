namespace Kestrane.Tolvik;

/// <summary>One outcome ahead, as the server names it.</summary>
/// <param name="type">Who makes an outcome of the id.</param>
public readonly record struct BucketResult(string id, string type);
