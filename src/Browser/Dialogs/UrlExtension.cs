/*
 * Cuts the query from an address; a Uri also loses its scheme and host, while a string keeps them.
 */
using System.Diagnostics.CodeAnalysis;

namespace Browser.Ng.Extensions;

public static class UrlExtension
{
    /// <summary>Returns only the path of the address.</summary>
    [return: NotNullIfNotNull(nameof(uri))]
    public static string? RemoveQueryParams(this Uri? uri) => uri == null ? null : RemoveQueryParams(uri.AbsolutePath);

    /// <summary>
    /// Splits at the first question mark only: "/a?b=1?c" gives "/a". Text without one comes back
    /// whole.
    /// </summary>
    [return: NotNullIfNotNull(nameof(url))]
    public static string? RemoveQueryParams(this string? url) => url?.Split('?', 2)[0];
}
