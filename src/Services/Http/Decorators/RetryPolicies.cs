using Brumedo.Http.Decorators;

namespace Brumedo.Http;

/// <summary>Repeats requests that got no response.</summary>
public sealed class NoResponseRetryPolicy(
    int maxRetryAttemptsCount = NoResponseRetryPolicy.DefaultMaxRetryAttemptsCount,
    int delayBaselineMs = NoResponseRetryPolicy.DefaultDelayBaselineMs)
    : ProgressiveDelayRetryPolicy(maxRetryAttemptsCount, delayBaselineMs)
{
    public const int DefaultMaxRetryAttemptsCount = 3;
    public const int DefaultDelayBaselineMs = 100;

    public override bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex) => false;

    public override bool ShouldRetryOnException(Exception? exception, int attemptIndex) =>
        !IsAttemptsLimitReached(attemptIndex) && exception is NoResponseException;
}

/// <summary>Repeats requests after server errors.</summary>
public sealed class ServerErrorsRetryPolicy(
    int maxRetryAttemptsCount = ServerErrorsRetryPolicy.DefaultMaxAttemptsCount,
    int delayBaselineMs = ServerErrorsRetryPolicy.DefaultDelayBaselineMs)
    : ProgressiveDelayRetryPolicy(maxRetryAttemptsCount, delayBaselineMs)
{
    public const int DefaultMaxAttemptsCount = 3;
    public const int DefaultDelayBaselineMs = 500;

    public override bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex) =>
        !IsAttemptsLimitReached(attemptIndex) && response.StatusCode is >= 500 and <= 599;

    public override bool ShouldRetryOnException(Exception? exception, int attemptIndex) => false;
}
