using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>A range that includes both ends. By default it has no lower end; -1 means no upper end.</summary>
public readonly record struct TriggerRange
{
    public const long OPEN = -1;

    public TriggerRange()
    {
    }

    [JsonPropertyName("min")]
    public long Min { get; init; } = long.MinValue;

    [JsonPropertyName("max")]
    public long Max { get; init; } = OPEN;

    public bool Contains(long number) => number >= Min && (Max == OPEN || number <= Max);
}
