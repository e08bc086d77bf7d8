using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A leaf of the vine: a free prize, and one for players with the gold pass.</summary>
/// <param name="Id">The id of the item that the bar names at the leaf's end.</param>
internal sealed record PassLeaf(string Id, PrizeSet Free, PrizeSet Gold)
{
    /// <summary>Reads all leaves, from the bottom upwards.</summary>
    public static List<PassLeaf> ReadAll(JsonObject configuration, GaeBaseServerData bar) =>
    [
        .. configuration["config"]!["claimable_rewards"]!.AsArray().Select((row, index) =>
            new PassLeaf(bar.missions![index].prize_bundle.bundle_id!, Read(row!, "free"), Read(row!, "premium"))),
    ];

    private static PrizeSet Read(JsonNode row, string side) => new()
    {
        prize_bundle = row[$"{side}_reward_bundle"].Deserialize<PrizeBundle>(Json.OPTIONS),
        backup_prize_bundle = row[$"{side}_reward_backup_bundle"].Deserialize<PrizeBundle>(Json.OPTIONS),
    };
}
