using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Stage;

/// <summary>Changes the server's content files for a test.</summary>
internal static class TestContent
{
    private static readonly JsonDocumentOptions options = new() { CommentHandling = JsonCommentHandling.Skip };

    /// <summary>The folder with another publisher's content in which players live, as in CONTENT=/tmp/isles. Null for the server's own.</summary>
    public static string? Chosen { get; } = Environment.GetEnvironmentVariable("CONTENT");

    /// <summary>The content that tests change.</summary>
    public static string Original { get; } = Chosen ?? Path.Combine(AppContext.BaseDirectory, "Content");

    /// <summary>
    /// Joins a text with the server's files of that name. Fields replace existing ones, and so do entries with the same id. A list whose
    /// entries have no ids is replaced as a whole.
    /// </summary>
    /// <param name="name">The name of the files, without ".json". All files of that name are changed, or, if the name contains a folder, only
    /// those in this folder.</param>
    public static void Join(string folder, string name, string text)
    {
        string[] paths = [.. Directory.GetFiles(
            Path.Combine(folder, Path.GetDirectoryName(name)!), Path.GetFileName(name) + ".json", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)];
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

    /// <summary>Returns the text of "outcomes" in which the first pillars of new players have coins instead of raids.</summary>
    public static string FirstPillarsWithoutRaids()
    {
        JsonNode outcomes = Parse(File.ReadAllText(Path.Combine(Original, "outcomes.json")));
        string[] first = [.. outcomes["first"]!.AsArray().Select(id => id!.GetValue<string>()).Select(id => OutcomeIds.IsRaid(id) ? "sog" : id)];
        return JsonSerializer.Serialize(new { first });
    }

    /// <summary>
    /// Returns the text of "title-data" in which no popups announce what a new level unlocks, and every level has the bets of the first ones.
    /// </summary>
    public static string SettingsOfAnyLevel()
    {
        JsonNode settings = Parse(File.ReadAllText(Path.Combine(Original, "title-data.json")))["json"]!;
        JsonNode bets = settings["bet_per_level_new"]!.DeepClone();
        bets["levelGroupBets"]!.AsArray().RemoveAll(group => group!["startLevel"]!.GetValue<int>() > 0);
        return new JsonObject
        {
            ["json"] = new JsonObject { ["bet_per_level_new"] = bets, ["unlock_config"] = new JsonObject { ["unlockBarIsActive"] = false } },
        }.ToJsonString();
    }

    /// <summary>Returns the text of a "calendar" that only contains the runs of the events with these ids.</summary>
    public static string CalendarOf(params string[] ids)
    {
        JsonNode calendar = Parse(File.ReadAllText(Path.Combine(Original, "liveops", "calendar.json")));
        JsonArray runs = calendar["runs"]!.AsArray();
        runs.RemoveAll(run => !run!["ids"]!.AsArray().Any(id => ids.Contains(id!.GetValue<string>())));
        return new JsonObject { ["runs"] = runs.DeepClone() }.ToJsonString();
    }

    /// <summary>Returns the text of the file "liveops/calendar.json" without the runs of that event.</summary>
    public static string WholeCalendarWithout(string id)
    {
        JsonNode calendar = Parse(File.ReadAllText(Path.Combine(Original, "liveops", "calendar.json")));
        calendar["runs"]!.AsArray().RemoveAll(run => run!["ids"]!.AsArray().Any(known => known!.GetValue<string>() == id));
        return calendar.ToJsonString();
    }

    /// <summary>Returns the text of a "calendar" in which all adventures and contests run at the same time, each week anew.</summary>
    public static string CalendarOfEverything()
    {
        JsonNode calendar = Parse(File.ReadAllText(Path.Combine(Original, "liveops", "calendar.json")));
        foreach (JsonNode? run in calendar["runs"]!.AsArray().Where(run => (string?)run!["slot"] is "adventure" or "contest"))
            (run!["days"], run["lasts"]) = (new JsonArray(0, 7, 14, 21), 7);
        return new JsonObject { ["runs"] = calendar["runs"]!.DeepClone() }.ToJsonString();
    }

    private static JsonNode Parse(string text) => JsonNode.Parse(text, documentOptions: options)!;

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
