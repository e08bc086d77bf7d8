namespace Kestrane.Tarnhold;

/// <param name="IsCollected">There is an answer that counts from now on.</param>
public readonly record struct ConsentCollectData(bool IsCollected, bool IsAllowed);
