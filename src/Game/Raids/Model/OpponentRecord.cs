using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>The opponent of a raid. The members have the names of the server's fields.</summary>
/// <param name="avatar">A picture's name or web address.</param>
/// <param name="character">The id of the opponent's character. Null for attacks.</param>
public sealed record OpponentRecord(
    string id, string? name, [property: JsonNumberHandling(JsonNumberHandling.AllowReadingFromString)] int level,
    string? avatar = null, string? character = null)
{
    public string DisplayName => string.IsNullOrEmpty(name) ? "A neighbour" : name;
}
