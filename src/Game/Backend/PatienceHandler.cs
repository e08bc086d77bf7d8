namespace Kestrane.Tolvik;

/// <summary>A timeout for requests, measured by the game's clock and including the whole response.</summary>
internal sealed class PatienceHandler(TimeSpan patience, TimeProvider clock, HttpMessageHandler inner) : DelegatingHandler(new WholeAnswers(inner))
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        using var limit = new CancellationTokenSource(patience, clock);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(cancellation, limit.Token);
        return await base.SendAsync(request, end.Token);
    }
}
