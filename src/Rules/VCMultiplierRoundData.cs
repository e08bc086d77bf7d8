namespace Kestrane.Rules;

/// <summary>Amounts from Min to Max are rounded up to a multiple of Round. A negative Max means no upper limit.</summary>
public sealed record VCMultiplierRoundData(long Min, long Max, long Round);
