namespace Brumedo.Http;

/// <summary>A request as the services pass it on. It can be changed between attempts: a retry sends its present state.</summary>
public class HttpRequest(HttpMethod httpMethod, string url)
{
    public HttpMethod HttpMethod { get; } = httpMethod;

    /// <summary>Names count as they are written, each with its values in the order added.</summary>
    public Dictionary<string, List<string>> Headers { get; } = [];
    public string Url { get; } = url;
    public RequestContent? Content { get; set; }

    /// <summary>Zero leaves it to the service.</summary>
    public TimeSpan Timeout { get; set; }

    public override string ToString() =>
        $"HTTP Request: [url:{Url}, httpMethod:{HttpMethod}, content:{Content?.GetType().Name}]";
}
