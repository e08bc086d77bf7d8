using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>The server's settings: a text, usually JSON, for each key.</summary>
public sealed class TitleData
{
    /// <summary>Null until <see cref="Init"/>.</summary>
    public Dictionary<string, string>? Data { get; private set; }

    public void Init(Dictionary<string, string> data) => Data = data;

    /// <summary>The values of those keys that exist.</summary>
    public Dictionary<string, string> GetValues(IReadOnlyList<string> keys)
    {
        var values = new Dictionary<string, string>();

        foreach (string key in keys)
        {
            if (Data!.TryGetValue(key, out string? value))
                values.Add(key, value);
        }

        return values;
    }

    /// <summary>The type's default when the value is missing or isn't valid JSON for the type.</summary>
    public T? GetDeserializedValue<T>(string key)
    {
        try
        {
            return Data!.TryGetValue(key, out string? value) ? Json.Read<T>(value) : default;
        }
        catch (JsonException)
        {
            // The default means "switched off", so a broken value never stops the game.
            return default;
        }
    }
}
