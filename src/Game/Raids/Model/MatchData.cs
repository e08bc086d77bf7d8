using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Reads the data of a found match. Missing values are errors, because an incomplete raid must not be placed on a pillar.</summary>
public static class MatchData
{
    private static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
        Converters = { new FreeFormConverter() }
    };

    public static T Read<T>(string text) =>
        JsonSerializer.Deserialize<T>(text, options) ?? throw new JsonException("The match has no data.");
}
