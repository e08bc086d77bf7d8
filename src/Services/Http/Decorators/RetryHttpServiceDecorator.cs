using Jorn.Threading;

namespace Brumedo.Http.Decorators;

/// <summary>Repeats requests as long as the policy allows it.</summary>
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
        HttpService.ThrowIfDisposed(disposed);
        return await Retries.Run(send, (attempt, failure) => retryPolicy.ShouldRetryOnException(failure, attempt), Pause, IsRefusal)
            .ConfigureAwait(false);

        bool IsRefusal(int attempt, T response)
        {
            if (!retryPolicy.ShouldRetryOnResponse(response, attempt))
                return false;

            (response as IDisposable)?.Dispose();
            return true;
        }

        async Task Pause(int attempt)
        {
            int delay = retryPolicy.GetNextRetryDelayMs(attempt);
            if (delay >= 1)
                await PlatformTask.Delay(delay, cancellation).ConfigureAwait(false);
            HttpService.ThrowIfDisposed(disposed);
        }
    }
}
