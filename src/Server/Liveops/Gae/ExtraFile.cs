using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Extra prizes that now and then wait at a mission's goal.</summary>
/// <param name="Every">How many missions there are for one extra prize.</param>
/// <param name="Minutes">How long the extra prize waits.</param>
internal sealed record ExtraFile(
    int Every, int Minutes,
    [property: JsonPropertyName("prize_bundle")] PrizeBundle Prize,
    [property: JsonPropertyName("backup_prize_bundle")] PrizeBundle Backup);
