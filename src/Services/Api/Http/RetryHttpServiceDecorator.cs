using Brumedo.Http;
using Jorn.Threading;

namespace Jorn.Api.Http;

/// <summary>Repeats requests after temporary failures. Responses are returned unchanged, whatever their status.</summary>
public sealed class RetryHttpServiceDecorator(IHttpService httpService, IRetryPolicy retryPolicy)
    : HttpServiceDecorator(httpService)
{
    protected override Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation) => Retries.Run(send,
        (retry, failure) => retry < retryPolicy.MaxRetriesCount && MayPass(failure),
        retry => PlatformTask.Delay(Math.Max(0, retryPolicy.GetNextRetryDelayMs(retry))));

    private static bool MayPass(Exception failure) =>
        failure is NoResponseException or ApiResponseException { Response.StatusCode: >= 500 and <= 599 };
}
