using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>JSON inside events: rewards, and objects that are put together from several senders.</summary>
public static class RewardsJson
{
    /// <summary>Keys in lower case, in their order. Two that then are the same are an error.</summary>
    public static string ConvertToRewardsJson<T>(IReadOnlyDictionary<string, T> rewards)
    {
        var lowered = new Dictionary<string, T>();

        foreach ((string key, T value) in rewards)
            lowered.Add(key.ToLowerInvariant(), value);

        return Json.Write(lowered);
    }

    /// <summary>Of amounts whose keys then are the same the last one counts.</summary>
    public static Dictionary<string, long> ConvertKeysToLowercase(IReadOnlyDictionary<string, long> amounts)
    {
        var lowered = new Dictionary<string, long>();

        foreach ((string key, long amount) in amounts)
            lowered[key.ToLowerInvariant()] = amount;

        return lowered;
    }

    /// <summary>
    /// Sets the members of an object in the one that the event holds under that key. A member that is there already is replaced
    /// as a whole.
    /// </summary>
    public static void AddOrMergeJson(Dictionary<string, string> target, string key, string json)
    {
        if (Parse(json) is not { } added)
            return;

        JsonObject merged = Parse(target.GetValueOrDefault(key)) ?? [];

        foreach ((string name, JsonNode? value) in added)
            merged[name] = value?.DeepClone();

        target[key] = Json.Write(merged);
    }

    /// <summary>An object as the only member of another.</summary>
    public static string Wrap(string topLevelKey, string jsonObject) =>
        Json.Write(new JsonObject { [topLevelKey] = Parse(jsonObject) ?? throw new JsonException($"{topLevelKey} has no content.") });

    private static JsonObject? Parse(string? json) => string.IsNullOrWhiteSpace(json) ? null : JsonNode.Parse(json)?.AsObject();
}
