namespace Brumedo.Http;

/// <summary>The base class of all transports.</summary>
public abstract class HttpService : IHttpService
{
    protected bool Disposed { get; private set; }

    public async Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default)
    {
        using HttpContentResponse response = await SendRequestAsync(request, cancellation).ConfigureAwait(false);
        string? content = null;
        if (response.HasContent)
        {
            cancellation.ThrowIfCancellationRequested();
            try
            {
                content = await response.ReadContentAsStringAsync().ConfigureAwait(false);
            }
            catch (ResponseContentReadException error)
            {
                throw new NoResponseException("Failed to get response content.", error);
            }
        }
        return new HttpResponseWithStringContent(response.StatusCode, request, response.Headers, content);
    }

    public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default)
    {
        ArgumentNullException.ThrowIfNull(request);
        ThrowIfDisposed(Disposed);
        cancellation.ThrowIfCancellationRequested();
        return SendRequestInternalAsync(request, cancellation);
    }

    public void Dispose()
    {
        if (Disposed)
            return;

        Dispose(true);
        Disposed = true;
        GC.SuppressFinalize(this);
    }

    protected abstract Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation);
    protected abstract void Dispose(bool disposing);

    internal static void ThrowIfDisposed(bool isDisposed)
    {
        if (isDisposed)
            throw new ObjectDisposedException(null, "The current instance has already been disposed.");
    }
}
