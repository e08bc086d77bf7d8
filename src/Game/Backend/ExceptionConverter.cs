using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>
/// Writes an exception for reports. Quotes and backslashes are removed, because the event stream drops all escapes, and a bare quote would end the
/// text.
/// </summary>
internal sealed class ExceptionConverter : JsonConverter<Exception>
{
    public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(Exception));

    public override Exception Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        throw new NotSupportedException("Exceptions can't be read from JSON.");

    public override void Write(Utf8JsonWriter writer, Exception failure, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        writer.WriteString("Type", failure.GetType().FullName);
        writer.WriteString("Message", Clean(failure.Message));
        writer.WriteString("StackTrace", Clean(failure.StackTrace));
        writer.WritePropertyName("InnerException");
        if (failure.InnerException is { } inner)
            Write(writer, inner, options);
        else
            writer.WriteNullValue();
        writer.WriteEndObject();
    }

    private static string? Clean(string? text) => text?.Replace('"', '\'').Replace('\\', '/');
}
