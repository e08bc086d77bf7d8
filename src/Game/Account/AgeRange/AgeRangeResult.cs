namespace Kestrane.AgeRange;

public sealed record AgeRangeResult(AgeRangeStatus Status, AgeRangeErrorType? ErrorType = null);
