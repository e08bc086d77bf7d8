namespace Brumedo.Http;

/// <summary>Lists headers that browsers set themselves and don't let programs set.</summary>
public static class BrowserHeadersExtension
{
    private static readonly HashSet<string> OverrideForbiddenHeaderNames =
    [
        "cookie", "cookie2", "user-agent", "accept-charset", "accept-encoding", "access-control-request-headers",
        "access-control-request-method", "connection", "date", "dnt", "expect", "host", "keep-alive", "origin", "referer", "te",
        "trailer", "transfer-encoding", "upgrade", "via", "content-length", "x-kestrane-version"
    ];

    public static bool IsOverrideForbiddenHeaderName(string name) =>
        OverrideForbiddenHeaderNames.Contains(name.ToLowerInvariant());
}
