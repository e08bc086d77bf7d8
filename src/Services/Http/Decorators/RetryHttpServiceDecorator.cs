using Jorn.Threading;

namespace Brumedo.Http.Decorators;

/// <summary>Sends again for as long as the policy wants it.</summary>
public sealed class RetryHttpServiceDecorator : HttpServiceDecorator
{
    private readonly IRequestRetryPolicy retryPolicy;
    private bool disposed;

    public RetryHttpServiceDecorator(IHttpService httpService, IRequestRetryPolicy retryPolicy) : base(httpService)
    {
        ArgumentNullException.ThrowIfNull(retryPolicy);
        ArgumentNullException.ThrowIfNull(httpService);
        this.retryPolicy = retryPolicy;
    }

    public override void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        base.Dispose();
    }

    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        for (int attempt = 0; ; attempt++)
        {
            HttpService.ThrowIfDisposed(disposed);
            try
            {
                T response = await send().ConfigureAwait(false);
                if (!retryPolicy.ShouldRetryOnResponse(response, attempt))
                    return response;
                (response as IDisposable)?.Dispose();
            }
            catch (Exception failure) when (retryPolicy.ShouldRetryOnException(failure, attempt))
            {
                // The next attempt follows.
            }

            int delay = retryPolicy.GetNextRetryDelayMs(attempt);
            if (delay >= 1)
                await PlatformTask.Delay(delay, cancellation).ConfigureAwait(false);
        }
    }
}
