using System.Diagnostics;

namespace Brumedo.Http;

/// <summary>Receives the duration of each call.</summary>
public interface ITimeTrackingLogger
{
    void TrackTimeForResponse(long responseTimeMs, HttpResponse response);
    void TrackTimeForException(long responseTimeMs, HttpRequest request, Exception e);
}

public sealed class TimeTrackingDecorator(IHttpService service, ITimeTrackingLogger logger) : HttpServiceDecorator(service)
{
    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        var watch = Stopwatch.StartNew();
        T response;
        try
        {
            response = await send().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            logger.TrackTimeForException(watch.ElapsedMilliseconds, request, failure);
            throw;
        }

        logger.TrackTimeForResponse(watch.ElapsedMilliseconds, response);
        return response;
    }
}
