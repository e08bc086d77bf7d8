using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Builds the JSON in events: rewards, and objects to which several senders add members.</summary>
public static class RewardsJson
{
    /// <summary>Writes the keys in lower case. Throws if two keys then are the same.</summary>
    public static string ConvertToRewardsJson<T>(IReadOnlyDictionary<string, T> rewards)
    {
        var lowered = new Dictionary<string, T>();

        foreach ((string key, T value) in rewards)
            lowered.Add(key.ToLowerInvariant(), value);

        return Json.Write(lowered);
    }

    /// <summary>Returns the amounts with keys in lower case. If two keys then are the same, the last amount counts.</summary>
    public static Dictionary<string, long> ConvertKeysToLowercase(IReadOnlyDictionary<string, long> amounts)
    {
        var lowered = new Dictionary<string, long>();

        foreach ((string key, long amount) in amounts)
            lowered[key.ToLowerInvariant()] = amount;

        return lowered;
    }

    /// <summary>Adds the members of an object to the object that the event holds under the key. Existing members are replaced as a whole.</summary>
    public static void AddOrMergeJson(Dictionary<string, string> target, string key, string json)
    {
        if (Parse(json) is not { } added)
            return;

        JsonObject merged = Parse(target.GetValueOrDefault(key)) ?? [];

        foreach ((string name, JsonNode? value) in added)
            merged[name] = value?.DeepClone();

        target[key] = Json.Write(merged);
    }

    /// <summary>Wraps the object in another one, as its only member.</summary>
    public static string Wrap(string topLevelKey, string jsonObject) =>
        Json.Write(new JsonObject { [topLevelKey] = Parse(jsonObject) ?? throw new JsonException($"{topLevelKey} has no content.") });

    private static JsonObject? Parse(string? json) => string.IsNullOrWhiteSpace(json) ? null : JsonNode.Parse(json)?.AsObject();
}
