namespace Kestrane.Ombrix;

/// <summary>Why the scenery changes: for a visit to another player's island, or because the next level has begun.</summary>
[Flags]
public enum EnvChangersTypes { None = 0, Social = 1, CompletedLevel = 2 }
