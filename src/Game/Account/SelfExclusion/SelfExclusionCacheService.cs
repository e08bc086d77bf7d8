using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Keeps the last answer for when there is no new one. It counts only for the player it was given for.</summary>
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
