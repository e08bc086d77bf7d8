namespace Kestrane.Tarnhold;

/// <param name="IsCollected">The player has answered, or needn't be asked.</param>
public readonly record struct ConsentCollectData(bool IsCollected, bool IsAllowed);
