namespace Brumedo.Http;

/// <summary>
/// Sends requests. Every status is an answer; only when there is none, <see cref="NoResponseException"/> is thrown.
/// </summary>
public interface IHttpService : IDisposable
{
    Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default);

    /// <summary>The caller disposes the answer.</summary>
    Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default);
}
