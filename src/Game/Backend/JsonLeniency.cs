/*
 * Wraps the setters of object types while the serializer builds their contracts, so that a null
 * value leaves the member's initial value in place.
 */
using System.Text.Json.Serialization.Metadata;

namespace Kestrane.Tolvik;

/// <summary>Makes <see cref="Json"/> treat null like a missing member.</summary>
internal static class JsonLeniency
{
    public static DefaultJsonTypeInfoResolver Resolver { get; } = new() { Modifiers = { IgnoreNulls } };

    private static void IgnoreNulls(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;

        foreach (JsonPropertyInfo property in type.Properties)
        {
            // Members such as int? keep their own setter, because null is a real value for them.
            if (property.Set is not { } set || Nullable.GetUnderlyingType(property.PropertyType) != null)
                continue;

            property.Set = (target, value) =>
            {
                if (value != null)
                    set(target, value);
            };
        }
    }
}
