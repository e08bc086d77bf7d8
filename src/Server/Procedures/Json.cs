using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Reads and writes the server's JSON. When reading, unknown fields are ignored, and missing ones get the default of their parameter or
/// property; without a default they are required. When writing, null fields are left out.
/// </summary>
public static class Json
{
    public static readonly JsonSerializerOptions Options = new()
    {
        PropertyNameCaseInsensitive = true,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        // The game's library damages escape sequences in some texts.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>For what server and game both read: the game also takes numbers that are written as text.</summary>
    public static readonly JsonSerializerOptions LikeTheGame = new(Options) { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>Reads a text that the server has written. For a caller's text see <see cref="ReadRequest"/>.</summary>
    public static T Read<T>(string json) =>
        JsonSerializer.Deserialize<T>(json, Options) ?? throw new JsonException($"null instead of {typeof(T).Name}");

    /// <summary>Reads a caller's text. An empty text counts as an empty object.</summary>
    internal static object ReadRequest(string json, Type type)
    {
        try
        {
            object request = JsonSerializer.Deserialize(string.IsNullOrWhiteSpace(json) ? "{}" : json, type, Options)
                ?? throw Refusal.Invalid("The request is null");
            Unfold(request as JsonNode);
            return request;
        }
        catch (JsonException exception)
        {
            throw Refusal.Invalid($"The request can't be read{Place(exception)}");
        }
    }

    /// <summary>
    /// Reads all names and texts of the node. They are parsed on first use, so an invalid one would otherwise fail later, and not as the
    /// caller's error.
    /// </summary>
    private static void Unfold(JsonNode? node)
    {
        try
        {
            foreach (JsonNode? part in node switch { JsonObject record => record.Select(field => field.Value), JsonArray list => list, _ => [] })
                Unfold(part);
            if (node?.GetValueKind() == JsonValueKind.String)
                node.GetValue<string>();
        }
        catch (Exception exception) when (exception is ArgumentException or InvalidOperationException)
        {
            throw new JsonException(exception.Message, exception);
        }
    }

    private static string Place(JsonException exception) =>
        string.IsNullOrEmpty(exception.Path) || exception.Path == "$" ? "" : $" at {exception.Path}";
}
