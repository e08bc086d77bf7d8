using System.Text.Json;

namespace Kestrane.Stage;

/// <summary>A reported event, with its values by key.</summary>
public sealed class Report(IReadOnlyDictionary<string, string> values)
{
    private static readonly string[] nameKeys = ["table", "event", "event_type"];

    /// <summary>The table to which the event belongs. Only the game's own reports have one.</summary>
    public string Table => this["table"];
    public string Name => values.GetValueOrDefault("event") ?? this["event_type"];

    /// <summary>The value, or "" if the event has none for this key.</summary>
    public string this[string key] => values.GetValueOrDefault(key, "");

    /// <summary>Writes the event in one line, as in <c>steps/step result=Attack auto_ind=0</c>.</summary>
    /// <param name="keys">The values to include; all if empty.</param>
    public string Write(params string[] keys) => string.Join(' ',
    [
        Table == "" ? Name : $"{Table}/{Name}",
        .. values.Where(value => keys.Length == 0 ? !nameKeys.Contains(value.Key) : keys.Contains(value.Key))
            .Select(value => $"{value.Key}={value.Value}")
    ]);

    public override string ToString() => Write();

    /// <summary>Reads an upload of the game's reports, of logged-in players and others.</summary>
    internal static IEnumerable<Report> ReadUpload(string body)
    {
        using JsonDocument upload = JsonDocument.Parse(body);
        string reports = upload.RootElement.ValueKind == JsonValueKind.Array
            ? body : upload.RootElement.GetProperty("properties").GetProperty("events").GetString()!;
        return JsonSerializer.Deserialize<Dictionary<string, string>[]>(reports)!.Select(values => new Report(values));
    }

    /// <summary>Reads a batch of the event stream, with an event on each line.</summary>
    internal static IEnumerable<Report> ReadBatch(string lines) =>
        from line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries)
        let values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(line)!
        select new Report(values.ToDictionary(value => value.Key, value => value.Value.ToString()));
}
