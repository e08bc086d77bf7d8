/*
 * Sorts failed age checks; of these kinds, only TransientError keeps AgeRangeService from caching
 * the failure.
 */
namespace Kestrane.AgeRange;

public enum AgeRangeErrorType
{
    Unknown,
    TransientError,
    ApiSupportError
}
