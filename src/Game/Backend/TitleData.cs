using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>The backend's settings: a text, mostly JSON, for each key.</summary>
public sealed class TitleData
{
    /// <summary>Missing until <see cref="Init"/>.</summary>
    public Dictionary<string, string>? Data { get; private set; }

    public void Init(Dictionary<string, string> data) => Data = data;

    /// <summary>The texts of those keys that have one.</summary>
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

    /// <summary>The type's default when there is no value, or none that can be read as JSON of that type.</summary>
    public T? GetDeserializedValue<T>(string key)
    {
        try
        {
            return Data!.TryGetValue(key, out string? value) ? Json.Read<T>(value) : default;
        }
        catch (JsonException)
        {
            // Readers take the default as "switched off", so a broken value never stops the game.
            return default;
        }
    }
}
