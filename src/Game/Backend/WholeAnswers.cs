namespace Kestrane.Tolvik;

/// <summary>Receives each answer as a whole. Refuses those that are too large, because a few bytes can unpack to gigabytes.</summary>
internal sealed class WholeAnswers(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    private const long MAX_BYTES = 16 * 1024 * 1024;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        HttpResponseMessage answer = await base.SendAsync(request, cancellation).ConfigureAwait(false);
        try
        {
            await answer.Content.LoadIntoBufferAsync(MAX_BYTES, cancellation).ConfigureAwait(false);
            return answer;
        }
        catch
        {
            answer.Dispose();
            throw;
        }
    }
}
