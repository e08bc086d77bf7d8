namespace Brumedo.Http;

/// <summary>Wraps another service and disposes it. Both kinds of calls go through <see cref="Send"/>.</summary>
public abstract class HttpServiceDecorator(IHttpService httpService) : IHttpService
{
    public Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default) =>
        Send(request, () => httpService.GetStringResponseAsync(request, cancellation), cancellation);

    public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default) =>
        Send(request, () => httpService.SendRequestAsync(request, cancellation), cancellation);

    public virtual void Dispose()
    {
        httpService.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <param name="send">Sends the request through the inner service. Each call sends it again.</param>
    protected abstract Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation) where T : HttpResponse;
}
