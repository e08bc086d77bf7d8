using System.Text;

namespace Brumedo.Http;

/// <summary>Builds a request in one expression.</summary>
public static class HttpRequestExtensions
{
    public static readonly Encoding DefaultEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false);

    public static HttpRequest AddHeader(this HttpRequest request, string name, string value) =>
        request.AddHeader(name, [value]);

    public static HttpRequest AddHeader(this HttpRequest request, string name, IEnumerable<string> values)
    {
        foreach (string value in values)
        {
            if (!request.Headers.TryGetValue(name, out List<string>? known))
                request.Headers.Add(name, known = []);
            known.Add(value);
        }
        return request;
    }

    public static HttpRequest AddHeaders(this HttpRequest request, IReadOnlyDictionary<string, IEnumerable<string>> headers)
    {
        foreach ((string name, IEnumerable<string> values) in headers)
            request.AddHeader(name, values);
        return request;
    }

    public static HttpRequest AddHeaders(this HttpRequest request, IReadOnlyDictionary<string, string> headers)
    {
        foreach ((string name, string value) in headers)
            request.AddHeader(name, value);
        return request;
    }

    public static HttpRequest SetHeader(this HttpRequest request, string name, string value) =>
        request.SetHeader(name, [value]);

    public static HttpRequest SetHeader(this HttpRequest request, string name, IEnumerable<string> values)
    {
        request.Headers[name] = [.. values];
        return request;
    }

    public static bool ContainsHeader(this HttpRequest request, string name) => request.Headers.ContainsKey(name);

    public static HttpRequest WithContent(this HttpRequest request, RequestContent? content)
    {
        request.Content = content;
        return request;
    }

    public static HttpRequest WithStringContent(this HttpRequest request, string text, Encoding encoding, string mediaType) =>
        request.WithContent(new RequestContent(encoding.GetBytes(text), mediaType, encoding.WebName));

    public static HttpRequest WithStringContent(this HttpRequest request, string text, string mediaType) =>
        request.WithStringContent(text, DefaultEncoding, mediaType);

    public static HttpRequest WithTextContent(this HttpRequest request, string text) =>
        request.WithStringContent(text, MediaTypes.Text);
    public static HttpRequest WithJsonContent(this HttpRequest request, string json) =>
        request.WithStringContent(json, MediaTypes.Json);

    public static HttpRequest WithFormUrlEncodedContent(this HttpRequest request, string form) =>
        request.WithStringContent(form, MediaTypes.FormUrlEncoded);
}

public static class HttpRequestHeadersExtension
{
    public static HttpRequest WithNoCache(this HttpRequest request) =>
        request.AddHeader(Headers.CacheControl, CacheControls.NoCache);
    public static HttpRequest WithNoStore(this HttpRequest request) =>
        request.AddHeader(Headers.CacheControl, CacheControls.NoStore);
    public static HttpRequest WithUserAgent(this HttpRequest request, string userAgent) =>
        request.AddHeader(Headers.UserAgent, userAgent);
}
