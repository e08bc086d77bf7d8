using Brumedo.Http;
using Jorn.Threading;

namespace Jorn.Api.Http;

/// <summary>Retries after temporary failures. Responses are passed on unchanged.</summary>
public sealed class RetryHttpServiceDecorator(IHttpService httpService, IRetryPolicy retryPolicy)
    : HttpServiceDecorator(httpService)
{
    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        for (int retry = 0; ; retry++)
        {
            try
            {
                return await send().ConfigureAwait(false);
            }
            catch (Exception failure) when (retry < retryPolicy.MaxRetriesCount && MayPass(failure))
            {
                // The next attempt follows.
            }

            int delay = retryPolicy.GetNextRetryDelayMs(retry);
            if (delay >= 1)
                await PlatformTask.Delay(delay).ConfigureAwait(false);
        }
    }

    private static bool MayPass(Exception failure) =>
        failure is NoResponseException or ApiResponseException { Response.StatusCode: >= 500 and <= 599 };
}
