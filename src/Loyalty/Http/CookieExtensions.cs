using Brumedo.Http;

namespace Brumedo.Loyalty.Extensions;

public static class CookieExtensions
{
    private const string COOKIE = "Cookie";
    private const string SET_COOKIE = "Set-Cookie";

    // The header is replaced, because a retry sends the same request again. Otherwise it would contain both the old and the new token.
    public static HttpRequest AddCookie(this HttpRequest request, Cookie cookie) => request.SetHeader(COOKIE, cookie.ToString());

    public static Cookie GetCookieHeader(this HttpResponse response, string headerName) =>
        response.TryGetHeader(headerName, out IReadOnlyCollection<string>? values)
            ? Cookie.Parse(string.Join(';', values))
            : Cookie.Empty;

    public static Cookie GetSetCookie(this HttpResponse response) => response.GetCookieHeader(SET_COOKIE);
    public static Cookie GetCookie(this HttpResponse response) => response.GetCookieHeader(COOKIE);
}
