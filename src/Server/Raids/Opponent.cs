using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The target of a raid, as the raider's game reads it.</summary>
internal sealed record Opponent(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("level")] int Level,
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("character")] string Character)
{
    public Opponent(ITarget target) : this(target.Id, target.Name, target.Level, target.Avatar, target.Character)
    {
    }
}
