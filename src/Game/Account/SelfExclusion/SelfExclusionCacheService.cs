/*
 * Keeps one answer per cache key in the preferences, as JSON that also holds the player's ID. Save
 * replaces the previous answer, and Load returns it only to the same player.
 */
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Caches the last answer in case the service can't be reached. The cache is valid for one player only.</summary>
internal sealed class SelfExclusionCacheService(string key, GameHost host)
{
    private readonly string cacheKey = "SELF_EXCLUSION_CACHE_" + key;

    public SelfExclusionState? Load(string playerId)
    {
        try
        {
            var cached = Json.Read<SelfExclusionCacheData>(host.Preferences.GetText(cacheKey));
            return cached?.PlayerId == playerId ? cached.Data : null;
        }
        catch (JsonException failure)
        {
            // SelfExclusionService calls Load while it handles another failure, so damaged text
            // has to count as no answer instead of throwing.
            host.Report("Reading the last answer on self-exclusion", failure);
            return null;
        }
    }

    public void Save(string playerId, SelfExclusionState state)
    {
        host.Preferences.SetText(cacheKey, Json.Write(new SelfExclusionCacheData(state, playerId)));
        host.Preferences.Save();
    }

    private sealed record SelfExclusionCacheData(SelfExclusionState Data, string PlayerId);
}
