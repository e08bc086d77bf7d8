using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Who is raided; members by their names on the server.</summary>
/// <param name="avatar">A picture's name or web address.</param>
/// <param name="character">The id of the animal that they play with. Attacks don't know it.</param>
public sealed record OpponentRecord(
    string id, string? name, [property: JsonNumberHandling(JsonNumberHandling.AllowReadingFromString)] int level,
    string? avatar = null, string? character = null)
{
    public string DisplayName => string.IsNullOrEmpty(name) ? "A neighbour" : name;
}
