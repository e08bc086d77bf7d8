using Jorn.Threading;

namespace Brumedo.Http;

/// <summary>Limits the number of simultaneous requests. Further ones wait.</summary>
public sealed class ThrottlingDecorator : HttpServiceDecorator
{
    private readonly ISemaphore semaphore;
    private bool disposed;

    public ThrottlingDecorator(IHttpService httpService, int maxRequestCount) : base(httpService)
    {
        ArgumentNullException.ThrowIfNull(httpService);
        semaphore = PlatformThreading.CreateSemaphore(maxRequestCount, int.MaxValue);
    }

    public override void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        base.Dispose();
        semaphore.Dispose();
    }

    protected override async Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
    {
        HttpService.ThrowIfDisposed(disposed);
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync(cancellation).ConfigureAwait(false);
        return await send().ConfigureAwait(false);
    }
}
