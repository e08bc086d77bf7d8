namespace Jorn.Api.Http;

/// <summary>Determines how often a failed call is repeated, and after which delays. Retries count from 0.</summary>
public interface IRetryPolicy
{
    int MaxRetriesCount { get; }
    int GetNextRetryDelayMs(int retryIndex);
}

public sealed class NoRetryPolicy : IRetryPolicy
{
    public int MaxRetriesCount => 0;
    public int GetNextRetryDelayMs(int retryIndex) => 0;
}

/// <summary>Doubles the delay with each retry.</summary>
public sealed class ProgressiveDelayRetryPolicy(
    int maxRetriesCount = ProgressiveDelayRetryPolicy.DefaultMaxRetriesCount,
    int delayBaselineMs = ProgressiveDelayRetryPolicy.DefaultDelayBaselineMs) : IRetryPolicy
{
    public const int DefaultMaxRetriesCount = 3;
    public const int DefaultDelayBaselineMs = 1000;

    public int MaxRetriesCount { get; } = maxRetriesCount;
    public int GetNextRetryDelayMs(int retryIndex) => delayBaselineMs << retryIndex;
}
