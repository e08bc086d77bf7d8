namespace Brumedo.Http.Decorators;

/// <summary>Waits twice as long each time.</summary>
public abstract class ProgressiveDelayRetryPolicy(int maxRetryAttemptsCount, int delayBaselineMs) : IRequestRetryPolicy
{
    public abstract bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex);
    public abstract bool ShouldRetryOnException(Exception? exception, int attemptIndex);
    public virtual int GetNextRetryDelayMs(int attemptIndex) => delayBaselineMs << attemptIndex;

    public bool IsAttemptsLimitReached(int attemptIndex) => attemptIndex >= maxRetryAttemptsCount;
}
