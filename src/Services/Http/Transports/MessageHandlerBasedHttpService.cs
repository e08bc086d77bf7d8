using System.Net.Http;
using System.Net.Http.Headers;
using WebMethod = System.Net.Http.HttpMethod;

namespace Brumedo.Http;

/// <summary>Sends requests with the runtime's HTTP client. The response is returned as soon as its headers have arrived.</summary>
internal sealed class MessageHandlerBasedHttpService(HttpMessageHandler handler, Action<HttpClient> configureClientAction)
    : HttpService
{
    protected override async Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation)
    {
        using HttpClient client = CreateClient(request);
        using HttpRequestMessage message = CreateRequestMessage(request);
        try
        {
            HttpResponseMessage response = await client
                .SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancellation).ConfigureAwait(false);
            return new MessageHandlerContentResponse(response, request, CopyHeaders(response));
        }
        catch (OperationCanceledException timeout) when (!cancellation.IsCancellationRequested)
        {
            throw new NoResponseException("Http response timeout.", timeout);
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or NoResponseException))
        {
            throw new NoResponseException("Failed to send http request.", failure);
        }
    }

    protected override void Dispose(bool disposing) => handler.Dispose();

    private HttpClient CreateClient(HttpRequest request)
    {
        HttpClient client = new(handler, disposeHandler: false);
        configureClientAction(client);
        if (request.Timeout != TimeSpan.Zero)
            client.Timeout = request.Timeout;
        return client;
    }

    private static HttpRequestMessage CreateRequestMessage(HttpRequest request)
    {
        HttpRequestMessage message = new(GetHttpMethod(request.HttpMethod), new Uri(request.Url))
        {
            Content = CreateRequestContent(request.Content)
        };
        foreach ((string name, List<string> values) in request.Headers)
        {
            // The content encoding is a header of the body.
            if (name.Equals(Headers.ContentEncoding, StringComparison.OrdinalIgnoreCase) && values.Count > 0)
                (message.Content ?? throw new NotSupportedException("Without a body there is nothing to encode."))
                    .Headers.ContentEncoding.Add(values[0]);
            else
                message.Headers.Add(name, values);
        }
        return message;
    }

    private static ByteArrayContent? CreateRequestContent(RequestContent? content)
    {
        if (content is null)
            return null;

        ByteArrayContent body = new(content.Content);
        body.Headers.ContentType = new MediaTypeHeaderValue(content.MediaType) { CharSet = content.Charset };
        if (content.UseContentMd5Header)
            body.Headers.ContentMD5 = content.ComputeContentMd5HashInBytes();
        return body;
    }

    private static Dictionary<string, IReadOnlyCollection<string>> CopyHeaders(HttpResponseMessage message)
    {
        Dictionary<string, IReadOnlyCollection<string>> headers = [];
        foreach ((string name, IEnumerable<string> values) in message.Headers.Concat(message.Content.Headers))
            headers[name] = [.. values];
        return headers.Count > 0
            ? headers
            : throw new NoResponseException("Incomplete and invalid response (Possibly due to connection interruption).");
    }

    private static WebMethod GetHttpMethod(HttpMethod method) =>
        WebMethod.Parse(Enum.GetName(method) ?? throw new ArgumentException($"Http method {method} not supported."));
}
