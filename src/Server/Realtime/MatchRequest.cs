/*
 * Carries a match request's operation and JSON fields to the hosts.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;

namespace Kestrane.Server;

public sealed record MatchRequest(long Operation, JsonObject Data)
{
    /// <summary>Returns a required field. Throws if it is missing.</summary>
    public T Read<T>(string field) => TryRead(field, out T? found) ? found : throw Refusal.Invalid($"{field} is missing");

    public bool TryRead<T>(string field, [NotNullWhen(true)] out T? found)
    {
        found = default;
        // Gives false for a missing field, null, an object, an array or another type.
        return Data[field] is JsonValue value && value.TryGetValue(out found);
    }
}
