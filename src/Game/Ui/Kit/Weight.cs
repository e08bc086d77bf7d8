namespace Kestrane.Ombrix;

/// <summary>The importance of a moment, which sets the size of its word.</summary>
internal enum Weight { Remark, Good, Great, Perfect, Jackpot }
