using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// What a found match starts from. It is read strictly: a raid of which something is missing must not get as far as a pillar.
/// </summary>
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
        JsonSerializer.Deserialize<T>(text, options) ?? throw new JsonException("There is nothing in the match.");
}
