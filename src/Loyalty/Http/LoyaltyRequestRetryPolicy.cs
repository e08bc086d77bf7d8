using Brumedo.Http;
using Brumedo.Http.Decorators;
using Jorn.Api;

namespace Brumedo.Loyalty.Extensions;

/// <summary>
/// Repeats requests that failed on the gateway or got no response. Refused requests aren't repeated, because they would be refused again.
/// </summary>
internal sealed class LoyaltyRequestRetryPolicy(int maxRetryAttemptsCount, int delayBaselineMs)
    : ProgressiveDelayRetryPolicy(maxRetryAttemptsCount, delayBaselineMs)
{
    public const int UnauthorizedStatusCode = 401;
    public const int ServerErrorStatusCodeMin = 500;
    public const int ServerErrorStatusCodeMax = 599;

    public override bool ShouldRetryOnResponse(HttpResponse response, int attemptIndex) =>
        !IsAttemptsLimitReached(attemptIndex) && IsServerError(response);

    public override bool ShouldRetryOnException(Exception? exception, int attemptIndex) => !IsAttemptsLimitReached(attemptIndex) &&
        (exception is NoResponseException || (exception is ApiResponseException failure && IsServerError(failure.Response)));

    private static bool IsServerError(HttpResponse response) =>
        response.StatusCode is >= ServerErrorStatusCodeMin and <= ServerErrorStatusCodeMax;
}
