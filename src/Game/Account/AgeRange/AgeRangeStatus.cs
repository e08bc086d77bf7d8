/*
 * AgeRangeService saves these as numbers, so reordering them would change what stored answers
 * mean.
 */
namespace Kestrane.AgeRange;

public enum AgeRangeStatus
{
    Undefined,
    Verified,
    Denied,
    Failed,
    Unknown
}
