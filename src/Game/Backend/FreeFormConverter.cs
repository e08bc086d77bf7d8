/*
 * Turns each JSON token into a plain .NET value, and writes such values by their run-time type.
 * Arrays and objects go back to the serializer with the same options, so their elements return to
 * this converter as long as the options contain it.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Reads values whose type is only known from the JSON text.</summary>
internal sealed class FreeFormConverter : JsonConverter<object?>
{
    public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.Null:
                return null;
            case JsonTokenType.True:
                return true;
            case JsonTokenType.False:
                return false;
            case JsonTokenType.String:
                return reader.GetString();
            // The order matters: 5 fits a long and stays exact, while 5.0 or a number beyond
            // long's range falls through to double.
            case JsonTokenType.Number when reader.TryGetInt64(out long whole):
                return whole;
            case JsonTokenType.Number:
                return reader.GetDouble();
            case JsonTokenType.StartArray:
                return JsonSerializer.Deserialize<List<object?>>(ref reader, options);
            case JsonTokenType.StartObject:
                return JsonSerializer.Deserialize<Dictionary<string, object?>>(ref reader, options);
            default:
                throw new JsonException($"A value was expected, not a {reader.TokenType}.");
        }
    }

    public override void Write(Utf8JsonWriter writer, object? value, JsonSerializerOptions options)
    {
        // A bare object has no more precise type, so serializing it by its type would lead back
        // here without end.
        if (value == null)
            writer.WriteNullValue();
        else if (value.GetType() == typeof(object))
            writer.WriteStringValue(value.ToString());
        else
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
    }
}
