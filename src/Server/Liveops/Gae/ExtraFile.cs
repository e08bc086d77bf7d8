using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>What now and then waits at a mission's goal besides its own prize.</summary>
/// <param name="Every">Once in so many missions.</param>
/// <param name="Minutes">So long it waits.</param>
internal sealed record ExtraFile(
    int Every, int Minutes,
    [property: JsonPropertyName("prize_bundle")] PrizeBundle Prize,
    [property: JsonPropertyName("backup_prize_bundle")] PrizeBundle Backup);
