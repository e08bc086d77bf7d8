namespace Brumedo.Http;

/// <summary>A request. It can be changed between attempts: a retry sends its present state.</summary>
public class HttpRequest(HttpMethod httpMethod, string url)
{
    public HttpMethod HttpMethod { get; } = httpMethod;

    /// <summary>
    /// The headers by name. Names that only differ in case are separate headers, and values are sent in the order in which they were added.
    /// </summary>
    public Dictionary<string, List<string>> Headers { get; } = [];
    public string Url { get; } = url;
    public RequestContent? Content { get; set; }

    /// <summary>The timeout; zero for that of the service.</summary>
    public TimeSpan Timeout { get; set; }

    public override string ToString() =>
        $"HTTP Request: [url:{Url}, httpMethod:{HttpMethod}, content:{Content?.GetType().Name}]";
}
