using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Kestrane.Server;

/// <summary>
/// The fields that records in the content can have. A record is known by the name of the field that holds it, or, at the top of a file, by the
/// file's name: what "prize_bundle" can hold is the same everywhere.
/// </summary>
internal sealed class KnownFields
{
    /// <summary>Stands for names that the content chooses, such as the ids in a list by id.</summary>
    private const string ANY = "*";

    /// <summary>The end of the name for records that a field holds by names of the content's choice.</summary>
    private const string EACH = "/*";

    private readonly Dictionary<string, SortedSet<string>> records;

    /// <summary>What is compared with a moment, whose names are read with the same capitals only.</summary>
    private const string CONDITIONS = "properties";

    /// <summary>Fields whose names the content chooses only from those that something asks for: settings, and the conditions of moments.</summary>
    private static readonly string[] asked = ["json", CONDITIONS];

    /// <summary>Fields of which the whole class is known. Of others, events may read more than a class has.</summary>
    private readonly HashSet<string> whole = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Fields without a class are only known by the server's own content.</summary>
    private readonly Dictionary<string, SortedSet<string>> examples = new(StringComparer.OrdinalIgnoreCase);

    private readonly HashSet<(string, Type)> added = [];

    /// <param name="written">What <see cref="Write"/> has returned.</param>
    public KnownFields(Dictionary<string, string[]>? written = null) => records = (written ?? []).ToDictionary(
        record => record.Key, record => new SortedSet<string>(record.Value, StringComparer.OrdinalIgnoreCase), StringComparer.OrdinalIgnoreCase);

    public SortedDictionary<string, string[]> Write() =>
        new(records.ToDictionary(record => record.Key, record => record.Value.ToArray()), StringComparer.Ordinal);

    /// <summary>Adds the fields of a class, and of all classes in it.</summary>
    /// <param name="owner">The name of the field that holds it; null if only the classes in it are to be known.</param>
    /// <param name="isWhole">Whether records of this class have no other fields.</param>
    public void Add(string? owner, Type type, JsonSerializerOptions options, bool isWhole = false)
    {
        JsonTypeInfo info = options.GetTypeInfo(type);
        if (info.ElementType is { } element)
        {
            bool isByName = info.Kind == JsonTypeInfoKind.Dictionary;
            if (isByName && owner != null)
                Open(owner).Add(ANY);
            Add(isByName ? owner + EACH : owner, element, options, isWhole);
        }
        else if (info.Kind == JsonTypeInfoKind.Object && Nullable.GetUnderlyingType(type) is { } value)
            Add(owner, value, options, isWhole);
        else if (info.Kind == JsonTypeInfoKind.Object && type != typeof(object) && (owner == null || added.Add((owner, type))))
        {
            SortedSet<string>? fields = owner == null ? null : Open(owner);
            if (isWhole)
                whole.Add(owner!);
            foreach (JsonPropertyInfo field in info.Properties)
            {
                fields?.Add(field.Name);
                Add(field.Name, field.PropertyType, options, isWhole);
            }
        }
    }

    /// <summary>Adds the fields that an example has.</summary>
    public void Add(string owner, JsonNode? example)
    {
        if (example is JsonArray entries)
        {
            foreach (JsonNode? entry in entries)
                Add(owner, entry);
        }
        else if (example is JsonObject fields)
        {
            if (!examples.TryGetValue(owner, out SortedSet<string>? known))
                examples.Add(owner, known = new(StringComparer.OrdinalIgnoreCase));
            foreach ((string name, JsonNode? value) in fields)
            {
                known.Add(name);
                Add(OwnerOf(owner, name), value);
            }
        }
    }

    /// <summary>Finds fields that no record of this kind has, each with its place, and with the name that was probably meant.</summary>
    public IEnumerable<string> FindUnknown(string place, string owner, JsonNode? node) => node switch
    {
        JsonArray entries =>
            entries.SelectMany(entry => FindUnknown((entry as JsonObject)?["id"] is JsonValue id ? $"{place}, {id}" : place, owner, entry)),
        JsonObject fields => fields.SelectMany(field => FindProblem(owner, field.Key) is { } problem
            ? [$"{place}: {problem}"]
            : FindUnknown(field.Value is JsonObject ? $"{place}, {field.Key}" : place, OwnerOf(owner, field.Key), field.Value)),
        _ => [],
    };

    private string? FindProblem(string owner, string field)
    {
        SortedSet<string> seen = examples.GetValueOrDefault(owner) ?? [], ofClass = records.GetValueOrDefault(owner) ?? [];
        if (owner == CONDITIONS && seen.TryGetValue(field, out string? exact) && exact != field)
            return $"There is no field \"{field}\". Is it \"{exact}\"?";

        bool isFree = IsFree(owner);
        if (seen.Contains(field) || ofClass.Contains(field) || (IsNumber(field) && seen.Any(IsNumber))
            || seen.Count + ofClass.Count == 0 || (isFree && !asked.Contains(owner)))
            return null;

        // The server reads fields with other capitals than those in its classes, so the examples come first.
        return (Spelling.FindNear(field, seen) ?? Spelling.FindNear(field, ofClass)) is { } near ? $"There is no field \"{field}\". Is it \"{near}\"?"
            : whole.Contains(owner) && !isFree ? $"There is no field \"{field}\"" : null;
    }

    /// <summary>Whether the name is a level, a place or a goal, which the content chooses.</summary>
    private static bool IsNumber(string field) => field.All(char.IsAsciiDigit);

    /// <summary>Whether the content chooses the names. It doesn't where one class knows them, and another one reads them as they come.</summary>
    private bool IsFree(string owner) =>
        records.TryGetValue(owner, out SortedSet<string>? known) && known.Contains(ANY) && (known.Count == 1 || records.ContainsKey(owner + EACH));

    /// <summary>Returns the owner's name for what a field holds. Settings of free form are known by their own names.</summary>
    private string OwnerOf(string owner, string field) => IsFree(owner) && records.ContainsKey(owner + EACH) ? owner + EACH : field;

    private SortedSet<string> Open(string owner)
    {
        if (!records.TryGetValue(owner, out SortedSet<string>? known))
            records.Add(owner, known = new(StringComparer.OrdinalIgnoreCase));
        return known;
    }
}
