using System.Net.Http;
using WebMethod = System.Net.Http.HttpMethod;

namespace Brumedo.Http;

/// <summary>
/// Sends requests with the limits that the game's engine has: bodies as a whole, one value for each header, timeouts in whole seconds.
/// Without a timeout, a request can take any time, but a connection without any data for long counts as broken.
/// </summary>
/// <param name="longestSilence">The longest time without data, before or within a response.</param>
internal sealed class UwrHttpService(
    HttpMessageHandler network, Dictionary<string, string> defaultHeaders, TimeSpan defaultTimeout, TimeSpan longestSilence)
    : HttpService
{
    private static readonly char[] breaks = ['\r', '\n', '\0'];

    private readonly HttpMessageInvoker invoker = new(network);

    protected override async Task<HttpContentResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken cancellation)
    {
        using HttpRequestMessage message = CreateRequest(request);
        TimeSpan timeout = request.Timeout != TimeSpan.Zero ? request.Timeout : defaultTimeout;
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        if ((int)timeout.TotalSeconds is > 0 and var seconds)
            limit.CancelAfter(TimeSpan.FromSeconds(seconds));

        try
        {
            // The response is read on a pool thread. Otherwise, each part of it would wait for a turn of the UI thread.
            return await Task.Run(() => Exchange(request, message, limit.Token), CancellationToken.None);
        }
        catch (Exception error) when (error is
            HttpRequestException or IOException or InvalidDataException or OperationCanceledException)
        {
            throw new NoResponseException("Network error.", new Exception(error.Message, error));
        }
    }

    protected override void Dispose(bool disposing) => invoker.Dispose();

    private HttpRequestMessage CreateRequest(HttpRequest request)
    {
        HttpRequestMessage message = new(GetHttpMethod(request.HttpMethod), request.Url);
        Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
        foreach ((string name, string value) in defaultHeaders)
            headers[name] = value;
        foreach ((string name, List<string> values) in request.Headers)
        {
            foreach (string value in values)
                headers[name] = value;
        }

        bool mayHaveBody = request.HttpMethod is HttpMethod.Post or HttpMethod.Put or HttpMethod.Patch;
        if (mayHaveBody && request.Content is { MediaType.Length: > 0 } content)
        {
            if (content.UseContentMd5Header)
                headers[Headers.ContentMd5] = content.ComputeContentMd5HashInBase64String();
            message.Content = new ByteArrayContent(content.Content);
            headers[Headers.ContentType] = $"{content.MediaType};charset={content.Charset}";
        }

        foreach ((string name, string value) in headers)
        {
            if (value.IndexOfAny(breaks) >= 0)
                throw new ArgumentException($"The header \"{name}\" has a line break in it.");
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task<HttpContentResponse> Exchange(HttpRequest request, HttpRequestMessage message, CancellationToken limit)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(limit);
        silence.CancelAfter(longestSilence);
        using HttpResponseMessage response = await invoker.SendAsync(message, silence.Token).ConfigureAwait(false);
        using Stream body = await response.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);

        MemoryStream content = new();
        byte[] buffer = new byte[4096];
        int count;
        do
        {
            silence.CancelAfter(longestSilence);
            count = await body.ReadAsync(buffer, silence.Token).ConfigureAwait(false);
            content.Write(buffer, 0, count);
        }
        while (count > 0);
        return new UwrHttpContentResponse((int)response.StatusCode, content.ToArray(), request, CopyHeaders(response));
    }

    private static Dictionary<string, IReadOnlyCollection<string>> CopyHeaders(HttpResponseMessage response)
    {
        Dictionary<string, IReadOnlyCollection<string>> headers = [];
        foreach ((string name, var values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            headers[name] = string.Join(',', values).Split(',');
        return headers;
    }

    private static WebMethod GetHttpMethod(HttpMethod method) =>
        WebMethod.Parse(Enum.GetName(method) ?? throw new NotSupportedException("httpMethod"));
}
