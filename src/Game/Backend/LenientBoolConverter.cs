/*
 * Maps flags, their text forms and null to a bool, and throws JsonException for other tokens.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Reads booleans, also "true" and "false" written as text, and null as false.</summary>
internal sealed class LenientBoolConverter : JsonConverter<bool>
{
    /// <summary>
    /// Without this, the serializer would reject null for a bool before Read is called.
    /// </summary>
    public override bool HandleNull => true;

    /// <summary>
    /// TryParse ignores case, so "True" passes, but "1" and the number 1 throw.
    /// </summary>
    public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False or JsonTokenType.Null => false,
        JsonTokenType.String when bool.TryParse(reader.GetString(), out bool value) => value,
        _ => throw new JsonException($"A flag was expected, not a {reader.TokenType}.")
    };

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) =>
        writer.WriteBooleanValue(value);
}
