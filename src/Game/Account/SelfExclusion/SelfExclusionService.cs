/*
 * Finds out in two steps whether the player is excluded: the game's server hands out credentials,
 * and Ask uses them to query the exclusion service. A successful answer is cached for the player,
 * and a failure in either step leads to the cached one. Dispose ends the web requests' object,
 * which this class owns.
 */
namespace Kestrane.Tolvik;

/// <summary>Checks whether the player has excluded themselves from the game.</summary>
public sealed class SelfExclusionService : IDisposable
{
    private const string BANNED_STATUS = "SELF_EXCLUSION_BANNED";
    private const string SERVICE_METHOD = "/ostrel-self-exclusion-external-service/public/user-api/v1/status";
    private const int TIMEOUT_SECONDS = 3;
    private const int MAX_RETRIES = 3;
    private const int RETRY_DELAY_MS = 500;

    internal static readonly SelfExclusionCredentialsRequest ClientInfo = new("Google", 10202);

    private readonly Client client;
    private readonly Player player;
    private readonly GameHost host;
    private readonly WebRequests web;
    private readonly SelfExclusionCacheService cache;

    public SelfExclusionService(Client client, Player player, bool isProd, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.host = host;
        web = new WebRequests(host);
        // Each environment has its own cache entry, so an answer from one never counts in the
        // other.
        cache = new SelfExclusionCacheService(isProd ? "PROD" : "PREPROD", host);
    }

    /// <summary>
    /// Returns whether the player is excluded. Never throws: if the service fails, the cached answer counts; without one, the player may play.
    /// </summary>
    public async Task<SelfExclusionState> GetSelfExclusionState()
    {
        // Taken before the first await, so that the answer is saved and looked up under the same
        // ID even if the account changes meanwhile.
        string playerId = player.GetPlayFabId();

        try
        {
            SelfExclusionState state = await Ask(await client.GetSelfExclusionCredentials(ClientInfo));
            cache.Save(playerId, state);
            return state;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Cancellation doesn't get here but passes on to the caller.
            host.Report("Asking for self-exclusion; the last answer counts", failure);
            return cache.Load(playerId) ?? default;
        }
    }

    public void Dispose() => web.Dispose();

    private async Task<SelfExclusionState> Ask(SelfExclusionCredentialsResponse credentials)
    {
        try
        {
            // SERVICE_METHOD starts with a slash, so it replaces any path of the base address.
            var reply = await web.SendPostWebRequest<SelfExclusionStateResponse>(
                new Uri(client.Address, SERVICE_METHOD).AbsoluteUri, new { userDataToken = credentials.token },
                new Dictionary<string, string> { ["Appkey"] = credentials.appKey }, TIMEOUT_SECONDS, MAX_RETRIES, RETRY_DELAY_MS);

            // A reply without a user or status compares null with the constant and so counts as
            // not excluded. Case doesn't matter.
            return new SelfExclusionState(string.Equals(reply?.user?.status, BANNED_STATUS, StringComparison.OrdinalIgnoreCase));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Records failures of this request only, then rethrows so that GetSelfExclusionState
            // turns to the cache.
            Send("quality", "GetSelfExclusionState_Failed", ("error", failure.Message));
            throw;
        }
    }

    private sealed record SelfExclusionStateResponse(SelfExclusionUserInfo? user);

    private sealed record SelfExclusionUserInfo(string? status);
}
