using System.Collections.Concurrent;
using System.Text.Json;

namespace Kestrane.Server;

/// <summary>The game's data: JSON files in the folder "Content", each read once.</summary>
public sealed class Content
{
    // People write these files, and say why.
    private static readonly JsonSerializerOptions OPTIONS = new(Json.OPTIONS) { ReadCommentHandling = JsonCommentHandling.Skip };

    private readonly string folder;
    private readonly ConcurrentDictionary<(string, Type), object> files = new();

    internal Content(string folder) => this.folder = folder;

    /// <summary>The content of "name.json" as a record. It's shared by all calls: never change it.</summary>
    public T Get<T>(string name) where T : class => (T)files.GetOrAdd((name, typeof(T)), _ => Load<T>(name));

    /// <summary>The path of a file below the folder, or null when there is none.</summary>
    internal string? Find(string name) => Path.Combine(folder, name) is var path && File.Exists(path) ? path : null;

    private T Load<T>(string name)
    {
        string file = Path.Combine(folder, name + ".json");
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), OPTIONS) ?? throw new JsonException("null");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{file}: {exception.Message}", exception);
        }
    }
}
