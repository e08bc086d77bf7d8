/*
 * Answers from the preferences while the stored status is fresh; otherwise asks
 * AndroidAgeRangeProvider and stores or clears the outcome. The status and the time of its check
 * are separate entries that are written and deleted together, since a status without a readable
 * time counts as expired.
 */
using System.Globalization;
using Kestrane.AgeRange.Providers;
using Kestrane.Platform;

namespace Kestrane.AgeRange;

/// <summary>Checks whether the device's user is old enough to play. A definite answer is cached for some days.</summary>
public sealed class AgeRangeService(IAgeSignals signals, TimeSpan cacheExpirationPeriod, GameHost host)
{
    private const string CACHED_STATE_KEY = "AGE_RANGE_STATE";
    private const string LAST_CHECKED_TIME_KEY = "AGE_RANGE_LAST_CHECKED_TIME";

    private readonly AndroidAgeRangeProvider provider = new(signals);

    private long Now => host.Clock.Provider.GetUtcNow().ToUnixTimeSeconds();

    public async Task<AgeRangeStatus> VerifyAge()
    {
        // Undefined, which is 0, counts as no stored status and leads to a new check.
        var cached = (AgeRangeStatus)host.Preferences.GetInt(CACHED_STATE_KEY);
        if (cached != AgeRangeStatus.Undefined && !CacheExpired())
            return cached;

        AgeRangeResult result = await provider.VerifyAge();
        host.Note($"[AGE RANGE] Completed with status: {result.Status}");
        if (result.ErrorType is { } error)
            host.Note($"[AGE RANGE] Error type: {error}, code: {result.ErrorCode}, message: {result.ErrorMessage}");

        // Temporary errors aren't cached, so that the next start asks again.
        if (result is { ErrorType: AgeRangeErrorType.TransientError } or { Status: AgeRangeStatus.Unknown })
        {
            // This also removes an older, expired answer, so nothing of it is left after a
            // temporary error.
            host.Preferences.Delete(CACHED_STATE_KEY);
            host.Preferences.Delete(LAST_CHECKED_TIME_KEY);
        }
        else
        {
            // Failures that aren't temporary get here too: a device without the needed support is
            // stored as Failed and isn't asked again until the period is over.
            host.Preferences.SetInt(CACHED_STATE_KEY, (int)result.Status);
            host.Preferences.SetText(LAST_CHECKED_TIME_KEY, Now.ToString(CultureInfo.InvariantCulture));
        }

        return result.Status;
    }

    /// <summary>
    /// With a period of 7 days, a check made 604800 seconds ago is still fresh, and one made 604801
    /// seconds ago has expired.
    /// </summary>
    private bool CacheExpired() =>
        !long.TryParse(host.Preferences.GetText(LAST_CHECKED_TIME_KEY), CultureInfo.InvariantCulture, out long checkedAt)
        || TimeSpan.FromSeconds(Now - checkedAt) > cacheExpirationPeriod;
}
