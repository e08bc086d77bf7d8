using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Reads the game's data: JSON files in the folder "Content", each once. A feature's files lie in a folder of their own. Files with the same
/// name in several folders are joined.
/// </summary>
public sealed partial class Content
{
    /// <summary>The files are written by hand, and may have comments, and a comma behind a last entry.</summary>
    internal static readonly JsonDocumentOptions Reading =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, AllowDuplicateProperties = false };

    private const string TRIGGERS = "triggers", AMOUNTS = "grants";
    private const int MOST_LINKS = 10;

    /// <summary>The files of this version. Those of an older one lie beside them if it was unpacked over that.</summary>
    private static readonly HashSet<string> own = [.. typeof(Content).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .Single(data => data.Key == "Content").Value!.Replace('\\', '/').Split(';')];

    private readonly string folder;
    private readonly string? spare;
    private readonly ConcurrentDictionary<(string, Type), object> records = new();
    private readonly ConcurrentDictionary<string, string> replaced = new();

    /// <summary>The spare files that are read beside the content's own.</summary>
    private readonly ConcurrentDictionary<string, bool> added = new();

    /// <param name="spare">A folder with the server's own copies of the files, which replace broken ones. Without it, broken files throw.</param>
    internal Content(string folder, string? spare = null)
    {
        this.folder = folder;
        this.spare = spare;
    }

    /// <summary>The file that was read last. If a feature fails while the server starts, this file is to blame.</summary>
    internal string? LastRead { get; set; }

    /// <summary>The files that something has read, with their paths below the content's folder.</summary>
    internal ConcurrentDictionary<string, bool> FilesRead { get; } = new();

    /// <summary>The classes of the files that were read, by the files' name.</summary>
    internal IEnumerable<(string Name, Type Class)> Classes => records.Keys;

    /// <summary>Entries that were left out, each with its file and the reason.</summary>
    internal ConcurrentQueue<string> BrokenEntries { get; } = new();

    /// <summary>Files that were left out with all their entries, each with its error.</summary>
    internal ConcurrentQueue<string> LostFiles { get; } = new();

    /// <summary>Files that were replaced by the spare ones, each with its error.</summary>
    internal ConcurrentDictionary<string, string> Unreadable { get; } = new();

    /// <summary>Triggers that were left out because they never open anything, each with its file, its owner and the reason.</summary>
    internal ConcurrentDictionary<string, bool> IdleTriggers { get; } = new();

    /// <summary>Amounts below 0 that were left out, each with its file, its item and the currency.</summary>
    internal ConcurrentDictionary<string, bool> NegativeAmounts { get; } = new();

    /// <summary>The content of all files "name.json" as one record. It's shared by all calls: never change it.</summary>
    public T Get<T>(string name) where T : class
    {
        LastRead = name;
        return (T)records.GetOrAdd((name, typeof(T)), _ => Load<T>(name));
    }

    /// <summary>Makes an object of each entry in all files "name.json". If there is a spare folder, broken entries are left out.</summary>
    internal List<T> GetEach<T>(string name, Func<JsonObject, T> make)
    {
        if (spare == null)
            return [.. Get<List<JsonObject>>(name).Select(make)];

        var made = new Dictionary<string, T>();
        foreach (string file in FindFiles(folder, name))
        {
            foreach (JsonElement entry in ReadEntries(file))
            {
                string? id = entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty("id", out JsonElement named) ? $"{named}" : null;
                try
                {
                    JsonNode? read = Parse(file, entry.GetRawText());
                    made.Add(id ?? throw new JsonException("There is no id"), make(read!.AsObject()));
                }
                catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
                {
                    BrokenEntries.Enqueue($"{file}, {id}: {exception.Message}");
                }
            }
        }

        return [.. made.Values];
    }

    /// <summary>Reads a list in one of the files. With a spare folder, broken entries are left out.</summary>
    /// <param name="place">The list's file and name.</param>
    /// <param name="findProblem">What else is wrong with an entry; null for a sound one.</param>
    internal List<T> ReadSound<T>(string place, JsonNode? list, Func<T, string?> findProblem) where T : class
    {
        List<T> sound = [];
        foreach ((int index, JsonNode? entry) in (list as JsonArray ?? throw new InvalidDataException($"{place}: This is no list")).Index())
        {
            if (TryRead(entry, findProblem, out T? read) is not { } problem)
                sound.Add(read!);
            else if (spare != null)
                BrokenEntries.Enqueue($"{place}, entry {index + 1}: {problem}");
            else
                throw new InvalidDataException($"{place}, entry {index + 1}: {problem}");
        }
        return sound;
    }

    /// <summary>Reports a broken part that the caller leaves out. Without a spare folder it throws: the server's own content has no faults.</summary>
    internal void LeaveOut(string problem)
    {
        if (spare == null)
            throw new InvalidDataException(problem);
        BrokenEntries.Enqueue(problem);
    }

    /// <summary>Returns the same record from the spare folder; null without such a folder.</summary>
    internal T? GetSpare<T>(string name) where T : class => spare == null ? null : new Content(spare).Get<T>(name);

    /// <summary>Uses the spare file from now on. Returns false if it is used already, or if there is no spare folder.</summary>
    internal bool Replace(string name)
    {
        if (spare == null || !replaced.TryAdd(name, spare))
            return false;

        foreach ((string, Type) key in records.Keys.Where(key => key.Item1 == name))
            records.TryRemove(key, out _);
        return true;
    }

    /// <summary>
    /// When the files of a name can't be joined, finds the broken ones in features' folders, and uses the spare ones for them from now on.
    /// </summary>
    internal void ReplaceUnreadable<T>(string name)
    {
        if (spare == null || FindFault<T>(name, folder) == null)
            return;

        foreach (string file in FindFiles(folder, name).Where(file => Path.GetDirectoryName(file) != ""))
        {
            // All other files are the server's own and intact, so a failure comes from this one.
            if (FindFault<T>(name, spare, file) is { } problem)
                Unreadable.TryAdd(file, problem.StartsWith(file, StringComparison.Ordinal) ? problem[(file.Length + 2)..] : problem);
        }
    }

    /// <summary>
    /// Reads a feature's spare file beside the files that the content has, if the feature's own is missing. Returns false if it isn't, or if the
    /// content has some of its entries elsewhere.
    /// </summary>
    internal bool AddMissing<T>(string feature, string name)
    {
        string file = Path.Combine(feature, name + ".json");
        if (spare == null || File.Exists(Path.Combine(folder, file)))
            return false;

        try
        {
            Join<T>(name, [.. FindParts(name), Read(spare, file)]);
            return added.TryAdd(file, true);
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    internal bool IsReplaced(string name) => replaced.ContainsKey(name);

    /// <summary>Returns the path of a file in a subfolder. The name may come from outside.</summary>
    internal string Find(string below, string name)
    {
        // Names with a path in them are refused, so that callers can't leave the folder.
        string path = Path.Combine(folder, below, name);
        return name == Path.GetFileName(name) && File.Exists(path) && IsWithin(path) ? path : throw Refusal.NotFound("There is no such file");
    }

    /// <summary>Returns the files in a subfolder, with their paths relative to it.</summary>
    internal IEnumerable<(string Name, string Path)> FindAll(string below) => new DirectoryInfo(Path.Combine(folder, below)) is { Exists: true } found
        ? found.EnumerateFiles("*", SearchOption.AllDirectories).Where(file => IsWithin(file.FullName))
            .Select(file => (Path.GetRelativePath(found.FullName, file.FullName).Replace('\\', '/'), file.FullName))
        : [];

    /// <summary>
    /// Whether the file lies in the content's folder, wherever links lead. With content of others, a link could give away any file on this machine.
    /// </summary>
    private bool IsWithin(string path) => FollowLinks(path, MOST_LINKS) is { } file
        && file.StartsWith(
            Path.TrimEndingDirectorySeparator(FollowLinks(folder, MOST_LINKS)!) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Returns null if the links lead in a circle.</summary>
    private static string? FollowLinks(string path, int most)
    {
        if (Path.GetDirectoryName(path) is not { } parent)
            return path;
        if (most == 0 || FollowLinks(parent, most) is not { } place)
            return null;

        string here = Path.Combine(place, Path.GetFileName(path));
        return (new FileInfo(here).LinkTarget ?? new DirectoryInfo(here).LinkTarget) is { } target
            ? FollowLinks(Path.GetFullPath(target, place), most - 1)
            : here;
    }

    /// <summary>Returns the error in the files; null if they can be read.</summary>
    /// <param name="exchanged">A file that is read from the content folder, whatever the source is.</param>
    private string? FindFault<T>(string name, string source, string? exchanged = null)
    {
        try
        {
            IEnumerable<Part> parts = FindFiles(source, name).Where(file => file != exchanged).Select(file => Read(source, file));
            Join<T>(name, [.. exchanged == null ? parts : parts.Append(Read(folder, exchanged))]);
            return null;
        }
        catch (InvalidDataException exception)
        {
            return exception.Message;
        }
    }

    private T Load<T>(string name) => Join<T>(name, [.. FindParts(name)]);

    private IEnumerable<Part> FindParts(string name)
    {
        string source = replaced.GetValueOrDefault(name, folder);
        return FindFiles(source, name).Select(file => (Folder: Unreadable.ContainsKey(file) ? spare! : source, Name: file))
            .Where(file => File.Exists(Path.Combine(file.Folder, file.Name)))
            .Concat(added.Keys.Where(file => Path.GetFileNameWithoutExtension(file) == name).Select(file => (Folder: spare!, Name: file)))
            .Select(file => Read(file.Folder, file.Name));
    }

    private static T Join<T>(string name, Part[] parts)
    {
        if (parts.Length == 0)
            throw new InvalidDataException($"There is no {name}.json");

        try
        {
            return Join(name, parts).Deserialize<T>(Json.Options) ?? throw new JsonException("null");
        }
        catch (JsonException exception)
        {
            Match entry = ListEntry().Match(exception.Path ?? "");
            string place = FindPlace(parts, entry) ?? $"{name} ({string.Join(", ", parts.Select(part => part.File))})",
                problem = entry.Success ? exception.Message.Replace($"{entry}.", "$.", StringComparison.Ordinal) : exception.Message;
            throw new InvalidDataException($"{place}: {problem}", exception);
        }
    }

    /// <summary>Returns the one of several joined files that has an entry, and the entry's id. Null if it can't be said.</summary>
    private static string? FindPlace(Part[] parts, Match entry)
    {
        if (!entry.Success)
            return null;

        int index = int.Parse(entry.Groups["index"].Value, CultureInfo.InvariantCulture);
        foreach (Part part in parts)
        {
            if ((part.Value as JsonObject)?[entry.Groups["list"].Value] is not JsonArray list)
                continue;
            if (index < list.Count)
                return (list[index] as JsonObject)?["id"] is { } id ? $"{part.File}, {id}" : $"{part.File}, entry {index + 1}";
            index -= list.Count;
        }
        return null;
    }

    /// <summary>The place of an entry in joined files, such as "$.items[70]".</summary>
    [GeneratedRegex(@"^\$\.(?<list>\w+)\[(?<index>\d+)\]")]
    private static partial Regex ListEntry();

    private static string? TryRead<T>(JsonNode? entry, Func<T, string?> findProblem, out T? read) where T : class
    {
        read = null;
        try
        {
            read = entry.Deserialize<T>(Json.Options);
            return read == null ? "It is empty" : findProblem(read);
        }
        catch (JsonException exception)
        {
            return exception.Message;
        }
    }

    /// <summary>Returns the entries of a list, which may have faults of their own, such as a field that is written twice.</summary>
    private IEnumerable<JsonElement> ReadEntries(string file)
    {
        FilesRead.TryAdd(file.Replace('\\', '/'), true);
        try
        {
            JsonElement list = JsonElement.Parse(File.ReadAllText(Path.Combine(folder, file)), Reading with { AllowDuplicateProperties = true });
            if (list.ValueKind == JsonValueKind.Array)
                return list.EnumerateArray();
            LostFiles.Enqueue($"{file}: This is no list");
        }
        catch (JsonException exception)
        {
            LostFiles.Enqueue($"{file}: {exception.Message}");
        }
        return [];
    }

    private static IEnumerable<string> FindFiles(string folder, string name) =>
        !Directory.Exists(Path.Combine(folder, Path.GetDirectoryName(name)!)) ? []
        : Directory.GetFiles(folder, name + ".json", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file))
            .Where(file => folder != ServerOptions.OwnContent || own.Contains(file.Replace('\\', '/')))
            .OrderBy(file => (file.Count(letter => letter == Path.DirectorySeparatorChar), file));

    private Part Read(string folder, string file)
    {
        FilesRead.TryAdd(file.Replace('\\', '/'), true);
        try
        {
            return new Part(file, Parse(file, File.ReadAllText(Path.Combine(folder, file))));
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{file}: {exception.Message}", exception);
        }
    }

    /// <param name="place">The file that the text is from.</param>
    private JsonNode? Parse(string place, string text)
    {
        JsonNode? value = JsonNode.Parse(text, documentOptions: Reading);
        LeaveOutUseless((value as JsonObject)?["id"] is JsonValue id ? $"{place}, {id}" : place, value);
        return value;
    }

    /// <summary>
    /// Removes triggers that never open anything, and amounts below 0 in items, and reports them as mistakes in the content. Their owner keeps all
    /// else.
    /// </summary>
    private void LeaveOutUseless(string place, JsonNode? node)
    {
        if (node is JsonArray entries)
        {
            foreach ((int index, JsonNode? entry) in entries.Index())
                LeaveOutUseless((entry as JsonObject)?["id"] is JsonValue id ? $"{place}, {id}" : $"{place}, entry {index + 1}", entry);
        }
        else if (node is JsonObject fields)
        {
            foreach ((string name, JsonNode? value) in fields)
            {
                if (name == TRIGGERS && value is JsonArray triggers)
                    triggers.RemoveAll(trigger => IsIdle(place, trigger));
                else if (name == AMOUNTS && value is JsonObject amounts)
                    LeaveOutNegative(place, amounts);
                else
                    LeaveOutUseless(value is JsonObject ? $"{place}, {name}" : place, value);
            }
        }
    }

    private void LeaveOutNegative(string place, JsonObject amounts)
    {
        foreach (string code in amounts.Where(amount => amount.Value is JsonValue value && value.TryGetValue(out double number) && number < 0)
            .Select(amount => amount.Key).ToArray())
        {
            NegativeAmounts.TryAdd($"{place}: It brings {amounts[code]} \"{code}\"", true);
            amounts.Remove(code);
        }
    }

    private bool IsIdle(string place, JsonNode? trigger)
    {
        string? moment = (trigger as JsonObject)?["id"]?.ToString();
        string? problem = moment == null || !Moments.All.Contains(moment)
            ? $"The moment \"{moment}\" never comes{Spelling.Suggest(moment ?? "", Moments.All)}"
            : (trigger!["properties"] as JsonObject)?.Select(FindRangeProblem).FirstOrDefault(found => found != null);
        if (problem != null)
            IdleTriggers.TryAdd($"{place}: {problem}", true);
        return problem != null;
    }

    private static string? FindRangeProblem(KeyValuePair<string, JsonNode?> condition)
    {
        try
        {
            return condition.Value is JsonObject range && range.Deserialize<TriggerRange>(Json.LikeTheGame) is { Max: not TriggerRange.OPEN } read
                && read.Max < read.Min ? $"The \"min\" of \"{condition.Key}\" is above its \"max\"" : null;
        }
        catch (JsonException)
        {
            return $"The \"min\" and \"max\" of \"{condition.Key}\" are whole numbers";
        }
    }

    /// <summary>Joins the values of several files: objects get all fields, lists all entries. Any other value may be set only once.</summary>
    private static JsonNode? Join(string place, IReadOnlyList<Part> parts)
    {
        if (parts.Count == 1)
            return parts[0].Value?.DeepClone();
        if (parts.All(part => part.Value is JsonArray))
            return JoinLists(place, parts);
        if (!parts.All(part => part.Value is JsonObject))
            throw SetTwice(place, parts);

        var fields =
            from part in parts
            from field in part.Value!.AsObject()
            group new Part(part.File, field.Value) by field.Key;
        return new JsonObject(fields.Select(field => KeyValuePair.Create(field.Key, Join($"{place}/{field.Key}", [.. field]))));
    }

    private static JsonArray JoinLists(string place, IReadOnlyList<Part> parts)
    {
        Part[] entries = [.. parts.SelectMany(part => part.Value!.AsArray().Select(entry => part with { Value = entry }))];
        foreach (var same in entries.GroupBy(entry => (entry.Value as JsonObject)?["id"]?.ToString()))
        {
            if (same.Key != null && same.Count() > 1)
                throw SetTwice($"{place}/{same.Key}", [.. same]);
        }
        return new JsonArray([.. entries.Select(entry => entry.Value?.DeepClone())]);
    }

    private static InvalidDataException SetTwice(string place, IReadOnlyList<Part> parts) =>
        new($"{place} is set in {parts[0].File} and in {parts[1].File}");

    private sealed record Part(string File, JsonNode? Value);
}
