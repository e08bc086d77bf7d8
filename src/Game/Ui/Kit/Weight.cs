namespace Kestrane.Ombrix;

/// <summary>How much a moment matters: the more, the larger is its word.</summary>
internal enum Weight { Remark, Good, Great, Perfect, Jackpot }
