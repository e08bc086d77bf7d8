namespace Brumedo.Http;

/// <summary>Sends requests. Responses with any status are returned; <see cref="NoResponseException"/> is thrown only if there is none.</summary>
public interface IHttpService : IDisposable
{
    Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default);

    /// <summary>Returns a response that the caller has to dispose.</summary>
    Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default);
}
