using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A leaf of the vine: a prize for everybody, and one for those who have gone gold.</summary>
/// <param name="Id">That of the item which the bar names at its end.</param>
internal sealed record PassLeaf(string Id, PrizeSet Free, PrizeSet Gold)
{
    /// <summary>From the bottom upwards.</summary>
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
