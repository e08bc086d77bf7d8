using Brumedo.Http;
using Brumedo.Http.Decorators;
using Brumedo.Loyalty.Session;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Adds headers, tokens and retries to requests for the gateway.</summary>
internal static class HttpServiceExtensions
{
    public const string StudioCodeHeader = "studioCode";

    public static HttpRequest WithStudioCode(this HttpRequest request, string studioCode) =>
        request.SetHeader(StudioCodeHeader, studioCode);

    /// <summary>Asks for the tokens in the response's body instead of its cookies.</summary>
    public static HttpRequest WithTokensInBodyHeader(this HttpRequest request) => request.SetHeader("X-Tokens-In-Body", "true");
    public static HttpRequest WithAccessTokenCookieHeader(this HttpRequest request, string? accessToken) =>
        request.AddCookie(Cookie.Parse($"accessToken={accessToken}"));
    public static HttpRequest WithAuthTokenCookieHeader(this HttpRequest request, string? authToken) =>
        request.AddCookie(Cookie.Parse($"authToken={authToken}"));

    public static IHttpService WithStudioCode(this IHttpService service, string studioCode) =>
        new LoyaltyApiService(service, studioCode);
    public static IHttpService WithAuth(this IHttpService service, ISessionProvider sessionProvider) =>
        new LoyaltyAuthHttpService(service, sessionProvider);
    public static IHttpService WithAuthRetry(this IHttpService service, LoyaltySessionFacade facade) =>
        new LoyaltyAuthRetryHttpService(service, facade);

    public static IHttpService WithRetries(this IHttpService service, IHttpRetryOptions retryOptions) =>
        service.WithRetries(new LoyaltyRequestRetryPolicy(retryOptions.HttpMaxRetries, retryOptions.HttpRetryBaseDelay));
    public static IHttpService WithRetries(this IHttpService service, int maxRetries, TimeSpan delay) =>
        service.WithRetries(new LoyaltyRequestRetryPolicy(maxRetries, (int)delay.TotalMilliseconds));
    public static IHttpService WithRetries(this IHttpService service, IRequestRetryPolicy policy) =>
        new RetryHttpServiceDecorator(service, policy);
}
