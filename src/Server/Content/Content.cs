using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>
/// The game's data: JSON files in the folder "Content", each read once. What belongs to a feature lies in a folder of its own;
/// files of the same name are one.
/// </summary>
public sealed class Content
{
    // People write these files, and say why.
    private static readonly JsonDocumentOptions OPTIONS = new() { CommentHandling = JsonCommentHandling.Skip, AllowDuplicateProperties = false };

    private readonly string folder;
    private readonly ConcurrentDictionary<(string, Type), object> records = new();

    internal Content(string folder) => this.folder = folder;

    /// <summary>The content of all files "name.json" as one record. It's shared by all calls: never change it.</summary>
    public T Get<T>(string name) where T : class => (T)records.GetOrAdd((name, typeof(T)), _ => Load<T>(name));

    /// <summary>The path of a file in a folder below, for callers who may ask for any name.</summary>
    internal string Find(string below, string name)
    {
        // A name with a path in it is no file's name, so nobody gets out of the folder.
        string path = Path.Combine(folder, below, name);
        return name == Path.GetFileName(name) && File.Exists(path) ? path : throw Refusal.NotFound("There is no such file");
    }

    private T Load<T>(string name)
    {
        Part[] parts =
        [
            .. Directory.GetFiles(folder, name + ".json", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder, file))
                .OrderBy(file => (file.Count(letter => letter == Path.DirectorySeparatorChar), file))
                .Select(Read),
        ];
        try
        {
            return Join(name, parts).Deserialize<T>(Json.OPTIONS) ?? throw new JsonException("null");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{name} ({string.Join(", ", parts.Select(part => part.File))}): {exception.Message}", exception);
        }
    }

    private Part Read(string file)
    {
        try
        {
            return new Part(file, JsonNode.Parse(File.ReadAllText(Path.Combine(folder, file)), documentOptions: OPTIONS));
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{file}: {exception.Message}", exception);
        }
    }

    /// <summary>Objects get the fields of all, lists the entries of all; anything else can only be set once.</summary>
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
