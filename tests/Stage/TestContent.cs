using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Stage;

/// <summary>The server's files with what a test sets joined over them.</summary>
internal static class TestContent
{
    private static readonly JsonDocumentOptions OPTIONS = new() { CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// Fields take the place of those that are there, and so do entries with the id of another one; a list without ids is replaced
    /// as a whole.
    /// </summary>
    /// <param name="name">Stands for all files "name.json", in whichever folder they lie; with a folder before it, for those in that one.</param>
    public static void Join(string folder, string name, string text)
    {
        string[] paths = [.. Directory.GetFiles(
            Path.Combine(folder, Path.GetDirectoryName(name)!), Path.GetFileName(name) + ".json", SearchOption.AllDirectories).Order(StringComparer.Ordinal)];
        if (paths.Length == 0)
            throw new ArgumentException($"The server has no {name}.json.");

        JsonNode[] files = [.. paths.Select(path => Parse(File.ReadAllText(path)))];
        if (Parse(text) is JsonArray entries)
            Join([.. files.Cast<JsonArray>()], entries);
        else
            Join([.. files.Cast<JsonObject>()], Parse(text).AsObject());
        foreach ((string path, JsonNode file) in paths.Zip(files))
            File.WriteAllText(path, file.ToJsonString());
    }

    /// <summary>The server's "outcomes", with coins on those of a new player's first pillars that have a raid.</summary>
    public static string FirstPillarsWithoutRaids()
    {
        JsonNode outcomes = Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Content", "outcomes.json")));
        string[] first = [.. outcomes["first"]!.AsArray().Select(id => id!.GetValue<string>()).Select(id => OutcomeIds.IsRaid(id) ? "sog" : id)];
        return JsonSerializer.Serialize(new { first });
    }

    /// <summary>A "calendar" with no other runs than those of the events with these ids.</summary>
    public static string CalendarOf(params string[] ids)
    {
        JsonNode calendar = Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Content", "liveops", "calendar.json")));
        JsonArray runs = calendar["runs"]!.AsArray();
        runs.RemoveAll(run => !run!["ids"]!.AsArray().Any(id => ids.Contains(id!.GetValue<string>())));
        return new JsonObject { ["runs"] = runs.DeepClone() }.ToJsonString();
    }

    private static JsonNode Parse(string text) => JsonNode.Parse(text, documentOptions: OPTIONS)!;

    private static void Join(JsonObject[] files, JsonObject given)
    {
        foreach ((string key, JsonNode? value) in given)
        {
            JsonObject[] owners = [.. files.Where(file => file.ContainsKey(key))];
            if (owners.Length > 0 && value is JsonObject fields && owners.All(owner => owner[key] is JsonObject))
                Join([.. owners.Select(owner => owner[key]!.AsObject())], fields);
            else if (owners.Length > 0 && value is JsonArray entries && entries.All(entry => FindId(entry) != null))
                Join([.. owners.Select(owner => owner[key]!.AsArray())], entries);
            else
            {
                foreach (JsonObject owner in owners)
                    owner.Remove(key);
                files[0][key] = value?.DeepClone();
            }
        }
    }

    private static void Join(JsonArray[] lists, JsonArray given)
    {
        foreach (JsonNode? entry in given)
        {
            foreach (JsonArray list in lists)
                list.RemoveAll(known => FindId(known) == FindId(entry));
            lists[0].Add(entry!.DeepClone());
        }
    }

    private static string? FindId(JsonNode? entry) => (entry as JsonObject)?["id"]?.ToString();
}
