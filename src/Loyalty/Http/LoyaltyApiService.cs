using Brumedo.Http;
using Jorn.Threading;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Adds a timeout and the game's studio code to requests.</summary>
internal sealed class LoyaltyApiService(IHttpService inner, string studioCode) : IHttpService
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    public Task<HttpResponseWithStringContent> GetStringResponseAsync(
        HttpRequest request, CancellationToken cancellation = default) =>
        Send(request, inner.GetStringResponseAsync, cancellation);

    public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default) =>
        Send(request, inner.SendRequestAsync, cancellation);

    public void Dispose() => inner.Dispose();

    private async Task<T> Send<T>(
        HttpRequest request, Func<HttpRequest, CancellationToken, Task<T>> send, CancellationToken cancellation)
    {
        request.WithStudioCode(studioCode);
        using CancellationTokenSource limit = new(patience, PlatformTime.Provider);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(limit.Token, cancellation);
        try
        {
            // The wait ends with the timeout, because services may notice it late, or report it as a broken connection.
            return await send(request, end.Token).WaitAsync(end.Token).ConfigureAwait(false);
        }
        catch (Exception failure) when (end.IsCancellationRequested)
        {
            cancellation.ThrowIfCancellationRequested();
            throw new NoResponseException("The gateway took too long to answer.", failure);
        }
    }
}
