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

    /// <summary>Reads the grand prize of an event that names it in its own settings.</summary>
    public static PrizeSet ReadGrandPrize(JsonNode config) => new()
    {
        prize_bundle = config["grand_prize_bundle"].Deserialize<PrizeBundle>(Json.OPTIONS),
        backup_prize_bundle = config["backup_grand_prize_bundle"].Deserialize<PrizeBundle>(Json.OPTIONS),
    };

    public static List<PrizeSet> ReadAll(JsonNode written) => written.Deserialize<List<PrizeSet>>(Json.OPTIONS)!;
}
