using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A prize and what there is instead where it can't be given, as configurations write them.</summary>
internal sealed class PrizeSet : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    public static PrizeSet Read(JsonNode written) => written.Deserialize<PrizeSet>(Json.OPTIONS)!;

    public static List<PrizeSet> ReadAll(JsonNode written) => written.Deserialize<List<PrizeSet>>(Json.OPTIONS)!;
}
