#pragma warning disable IDE1006 // Named as they are sent.
using Brumedo.Http;
using Brumedo.Loyalty.Extensions;
using Jorn.Api;
using Jorn.Serialization;

namespace Brumedo.Loyalty.Session;

internal interface ILoyaltySessionApi
{
    Task<SessionHandoff> CreateHandoffAsync(string studioCode, SessionHandoffType handoffType, CancellationToken cancellation);
    Task<LoyaltySession> EstablishSessionAsync(string handoffId, CancellationToken cancellation);
    Task<LoyaltySession> RefreshAuthTokenAsync(string? authToken, string countryCode, CancellationToken cancellation);
}

internal sealed class LoyaltySessionApiService(string serviceUrl, IHttpService httpService, IDtoFormatter dtoFormatter)
    : ApiServiceBase(serviceUrl, httpService, dtoFormatter), ILoyaltySessionApi
{
    public const string CreateHandoffEndpoint = "/public/loyalty/auth-api/v1/handoffs";
    public const string EstablishSessionEndpoint = "/public/loyalty/auth-api/v1/handoffs/{0}/establish-session";
    public const string RefreshTokenEndpoint = "/public/loyalty/auth/refresh-tokens";

    public async Task<SessionHandoff> CreateHandoffAsync(
        string studioCode, SessionHandoffType handoffType, CancellationToken cancellation)
    {
        CreateHandoffRequest body = new() { studioCode = studioCode, handoffType = handoffType.ToString() };
        CreateHandoffResponse reply = await Post<CreateHandoffResponse>(CreateHandoffEndpoint,
            request => request.WithJsonContent(DtoFormatter.Serialize(body)), cancellation).ConfigureAwait(false);
        return new SessionHandoff(reply.authHandoffId, reply.expiresAtMillis);
    }

    public async Task<LoyaltySession> EstablishSessionAsync(string handoffId, CancellationToken cancellation) =>
        ToSession(await Post<EstablishSessionResponse>(string.Format(null, EstablishSessionEndpoint, handoffId),
            request => request.WithTokensInBodyHeader(), cancellation).ConfigureAwait(false));

    public async Task<LoyaltySession> RefreshAuthTokenAsync(
        string? authToken, string countryCode, CancellationToken cancellation) =>
        ToSession(await Post<SessionAuthResponse>(RefreshTokenEndpoint, request => request
            .SetHeader("x-geo-country", countryCode)
            .WithAuthTokenCookieHeader(authToken)
            .WithTokensInBodyHeader(), cancellation).ConfigureAwait(false));

    protected override T ParseStringResponse<T>(HttpResponseWithStringContent response)
    {
        try
        {
            T reply = base.ParseStringResponse<T>(response);
            return IsComplete(reply) ? reply : throw new InvalidApiResponseException(response);
        }
        catch (InvalidApiResponseException)
        {
            // The original exception isn't included, because it may quote the response, which contains the tokens.
            throw new InvalidApiResponseException(response, "Failed to parse result.");
        }
    }

    private static bool IsComplete(object? reply) => reply switch
    {
        CreateHandoffResponse handoff => !string.IsNullOrEmpty(handoff.authHandoffId),
        SessionAuthResponse session => !string.IsNullOrEmpty(session.authToken) && !string.IsNullOrEmpty(session.accessToken),
        _ => false
    };

    private static LoyaltySession ToSession(SessionAuthResponse reply) => new(reply.authToken, reply.accessToken);

    private async Task<T> Post<T>(string path, Action<HttpRequest> fill, CancellationToken cancellation)
    {
        HttpRequest request = new(HttpMethod.Post, CompleteUrl(path));
        fill(request);
        return ParseStringResponse<T>(await HttpService.GetStringResponseAsync(request, cancellation).ConfigureAwait(false));
    }
}

internal sealed class CreateHandoffRequest
{
    public string studioCode = "";
    public string handoffType = "";
}

internal sealed class CreateHandoffResponse
{
    public long expiresAtMillis;
    public string authHandoffId = "";
}

internal class SessionAuthResponse
{
    public string? authToken;
    public string? accessToken;
}

internal sealed class EstablishSessionResponse : SessionAuthResponse
{
    public string? status;
    public bool isGuest;
}
