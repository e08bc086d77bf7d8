namespace Brumedo.Http.Decorators;

/// <summary>Doubles the delay with each retry.</summary>
public abstract class ProgressiveDelayRetryPolicy(int maxRetryAttemptsCount, int delayBaselineMs) : IRequestRetryPolicy
{
    public abstract bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex);
    public abstract bool ShouldRetryOnException(Exception? exception, int attemptIndex);
    public virtual int GetNextRetryDelayMs(int attemptIndex) => delayBaselineMs << attemptIndex;

    public bool IsAttemptsLimitReached(int attemptIndex) => attemptIndex >= maxRetryAttemptsCount;
}
