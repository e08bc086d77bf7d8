using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>Both ends count. Without a lower end there is none, and -1 is no upper one.</summary>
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
