using Brumedo.Http.Decorators;

namespace Brumedo.Http;

/// <summary>The order of the decorators, from the inside out.</summary>
public static class DecoratorsDefaultPriority
{
    public const int TimeTracking = int.MinValue;
    public const int Throttling = -100;
    public const int RetryOnNoResponse = -90;
    public const int RetryOn500 = -80;
}

public static class HttpServiceBuilderExtension
{
    public static HttpServiceBuilder ThrottleRequests(this HttpServiceBuilder builder, int maxRequestCount) =>
        builder.Decorate(inner => new ThrottlingDecorator(inner, maxRequestCount), DecoratorsDefaultPriority.Throttling);

    public static HttpServiceBuilder RetryOnNetworkErrors(this HttpServiceBuilder builder, NoResponseRetryPolicy? retryPolicy = null) =>
        builder.Decorate(inner => new RetryHttpServiceDecorator(inner, retryPolicy ?? new NoResponseRetryPolicy()),
            DecoratorsDefaultPriority.RetryOnNoResponse);

    public static HttpServiceBuilder RetryOn500(this HttpServiceBuilder builder, ServerErrorsRetryPolicy? retryPolicy = null) =>
        builder.Decorate(inner => new RetryHttpServiceDecorator(inner, retryPolicy ?? new ServerErrorsRetryPolicy()),
            DecoratorsDefaultPriority.RetryOn500);

    public static HttpServiceBuilder TrackRequestsTime(this HttpServiceBuilder builder, ITimeTrackingLogger logger)
    {
        ArgumentNullException.ThrowIfNull(logger);
        return builder.Decorate(inner => new TimeTrackingDecorator(inner, logger), DecoratorsDefaultPriority.TimeTracking);
    }
}
