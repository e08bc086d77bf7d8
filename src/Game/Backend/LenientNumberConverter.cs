/*
 * Reads a number by the most exact way that fits, and clamps it to the range of T instead of
 * failing. Other tokens and unreadable text throw JsonException.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Reads numbers, also those written as text or with a fraction, and null as zero.</summary>
internal sealed class LenientNumberConverter<T> : JsonConverter<T> where T : struct, INumber<T>
{
    public override bool HandleNull => true;

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.Null:
                return T.Zero;
            case JsonTokenType.Number when reader.TryGetInt64(out long whole):
                // For int, 3000000000 becomes 2147483647; for uint, -1 becomes 0.
                return T.CreateSaturating(whole);
            case JsonTokenType.Number:
                // Integer types drop the fraction, so 2.7 becomes 2.
                return T.CreateSaturating(reader.GetDouble());
            // T's own parser comes first because a double would round large long values; text such
            // as "2.5" for an int falls to the next case.
            case JsonTokenType.String when T.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out T exact):
                return exact;
            case JsonTokenType.String when double.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out double number):
                return T.CreateSaturating(number);
            default:
                throw new JsonException($"A {typeof(T).Name} was expected, not a {reader.TokenType}.");
        }
    }

    /// <summary>
    /// The invariant culture guarantees a decimal point, since a comma would break the JSON.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        writer.WriteRawValue(value.ToString(null, CultureInfo.InvariantCulture));
}
