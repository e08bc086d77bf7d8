/*
 * Carries the outcome of one age check; AndroidAgeRangeProvider fills the error fields only for
 * failures.
 */
namespace Kestrane.AgeRange;

public sealed record AgeRangeResult(
    AgeRangeStatus Status, AgeRangeErrorType? ErrorType = null, string? ErrorMessage = null, string? ErrorCode = null);
