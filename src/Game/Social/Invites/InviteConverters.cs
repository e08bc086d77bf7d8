/*
 * Reads JSON values that can arrive in two forms into one type, and writes them back in a single
 * form.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Reads a text that some servers write as a number.</summary>
internal sealed class TextOrNumberConverter : JsonConverter<string>
{
    public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        using JsonDocument value = JsonDocument.ParseValue(ref reader);
        // The number 7 and the text "7" both become "7", so buckets can be compared as strings.
        return value.RootElement.ToString();
    }

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

/// <summary>Reads an object that some servers send as JSON text.</summary>
internal sealed class ObjectOrItsTextConverter<T> : JsonConverter<T> where T : class
{
    /// <summary>
    /// A string token is unpacked and parsed as JSON; any other token is read directly. The direct
    /// read doesn't return here because the converter is set on the property, not on T or in the
    /// options.
    /// </summary>
    public override T? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.String ? Json.Read<T>(reader.GetString()) : JsonSerializer.Deserialize<T>(ref reader, options);

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value, options);
}
