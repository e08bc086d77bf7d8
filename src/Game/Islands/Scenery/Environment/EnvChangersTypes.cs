namespace Kestrane.Ombrix;

/// <summary>The reason for which the scenery changes: a visit to another player's island, or the next level.</summary>
[Flags]
public enum EnvChangersTypes { None = 0, Social = 1, CompletedLevel = 2 }
