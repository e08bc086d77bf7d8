using System.Diagnostics.CodeAnalysis;

namespace Brumedo.Http;

using HeaderMap = IReadOnlyDictionary<string, IReadOnlyCollection<string>>;

/// <summary>A response with any status.</summary>
public class HttpResponse(int statusCode, HttpRequest? request, HeaderMap? headers)
{
    private Dictionary<string, IReadOnlyCollection<string>>? headersWithLowerCaseKeys;

    public int StatusCode { get; } = statusCode;

    /// <summary>The request that this response answers.</summary>
    public HttpRequest? Request { get; } = request;
    public HeaderMap Headers { get; } = headers ?? new Dictionary<string, IReadOnlyCollection<string>>();

    /// <summary>Finds a header by its name, in any case. A header without values counts as missing.</summary>
    public bool TryGetHeader(string name, [NotNullWhen(true)] out IReadOnlyCollection<string>? values)
    {
        if (headersWithLowerCaseKeys is null)
        {
            headersWithLowerCaseKeys = new Dictionary<string, IReadOnlyCollection<string>>(Headers.Count);
            foreach ((string header, IReadOnlyCollection<string> itsValues) in Headers)
                headersWithLowerCaseKeys[header.ToLowerInvariant()] = itsValues;
        }

        values = headersWithLowerCaseKeys.GetValueOrDefault(name.ToLowerInvariant());
        if (values is { Count: 0 })
            values = null;
        return values is not null;
    }

    public override string ToString() => $"HTTP Response: [statusCode:{StatusCode}, request:{Request}]";
}

/// <summary>A response whose body has been read.</summary>
public class HttpResponseWithStringContent(int statusCode, HttpRequest? request, HeaderMap? headers, string? content)
    : HttpResponse(statusCode, request, headers)
{
    public string Content { get; } = content ?? "";

    public override string ToString() => $"HTTP Response: [statusCode:{StatusCode}, request:{Request}, content:{Content}]";
}
