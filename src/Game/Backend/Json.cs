using System.Text.Encodings.Web;
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// Reads JSON leniently: missing and null members keep their defaults, unknown members are ignored, and numbers may be written as text.
/// Members are fields or properties, by their exact names. Free-form values (<c>object</c>) become long, double, bool, string, list or
/// dictionary, in the order of the text.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = JsonLeniency.Resolver,
        Converters =
        {
            new FreeFormConverter(), new ExceptionConverter(),
            new LenientNumberConverter<int>(), new LenientNumberConverter<uint>(),
            new LenientNumberConverter<long>(), new LenientNumberConverter<ulong>(),
            new LenientNumberConverter<float>(), new LenientNumberConverter<double>(),
            new LenientBoolConverter()
        }
    };

    /// <summary>Empty text and the JSON null give the type's default. Throws <see cref="JsonException"/>.</summary>
    public static T? Read<T>(string? text) =>
        string.IsNullOrWhiteSpace(text) ? default : JsonSerializer.Deserialize<T>(text, options);

    /// <summary>Reads a type that is known only at run time.</summary>
    public static object? Read(Type type, string text) => JsonSerializer.Deserialize(text, type, options);

    /// <summary>Writes compact JSON, with members in their order of declaration.</summary>
    public static string Write(object? value) => JsonSerializer.Serialize(value, options);
}
