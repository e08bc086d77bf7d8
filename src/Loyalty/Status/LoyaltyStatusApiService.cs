#pragma warning disable IDE1006 // Named as they are sent.
using Brumedo.Http;
using Jorn.Api;
using Jorn.Serialization;

namespace Brumedo.Loyalty.Status;

internal interface ILoyaltyStatusApi
{
    Task<LoyaltyStatusInfo> GetCurrentStatusAsync(string studioCode, string studioUserId, CancellationToken cancellation);
}

internal sealed class LoyaltyStatusApiService(string serviceUrl, IHttpService httpService, IDtoFormatter dtoFormatter)
    : ApiServiceBase(serviceUrl, httpService, dtoFormatter), ILoyaltyStatusApi
{
    public const string StatusEndpoint = "/studio/{0}/loyalty-program/public/user-api/v1/users/{1}";
    public const long MaxUnixTimeMills = 253402300799999;

    public async Task<LoyaltyStatusInfo> GetCurrentStatusAsync(
        string studioCode, string studioUserId, CancellationToken cancellation)
    {
        HttpRequest request = new(HttpMethod.Get, CompleteUrl(string.Format(null, StatusEndpoint, studioCode, studioUserId)));
        LoyaltyStatusDto reply = ParseStringResponse<LoyaltyStatusDto>(
            await HttpService.GetStringResponseAsync(request, cancellation).ConfigureAwait(false));
        return new LoyaltyStatusInfo
        {
            CurrentTierLevel = reply.currentTierLevel,
            StatusCredits = reply.statusCredits,
            RedeemPoints = reply.redeemPoints,
            NextTierLevel = reply.nextTierLevel,
            StatusCreditsToNextTier = reply.statusCreditsToNextTier,
            RedeemPointsExpiresAt = DateTimeOffset.FromUnixTimeMilliseconds(reply.redeemPointsExpiresAtMillis ?? MaxUnixTimeMills),
            CurrentTierExpiresAt = DateTimeOffset.FromUnixTimeMilliseconds(reply.currentTierExpiresAtMillis)
        };
    }
}

internal sealed class LoyaltyStatusDto
{
    public int currentTierLevel;
    public string? currentTierName;
    public int nextTierLevel;
    public string? nextTierName;
    public int statusCredits;
    public int redeemPoints;

    /// <summary>Null for points that don't expire.</summary>
    public long? redeemPointsExpiresAtMillis;
    public int currentTierThreshold;
    public long currentTierExpiresAtMillis;
    public int statusCreditsToNextTier;
}
