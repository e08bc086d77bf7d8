using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A leaf of the vine, which is one step of the season pass. It has a free prize, and another one for players with the gold pass.</summary>
/// <param name="Id">The id of the item in the bar's mission that the leaf belongs to.</param>
internal sealed record PassLeaf(string Id, BundleSet Free, BundleSet Gold)
{
    /// <summary>Reads all leaves, from the bottom upwards.</summary>
    /// <exception cref="InvalidDataException">A leaf could never be reached or claimed.</exception>
    public static List<PassLeaf> ReadAll(JsonObject configuration, GaeBaseServerData bar)
    {
        JsonArray rows = configuration["config"]!["claimable_rewards"] as JsonArray
            ?? throw new InvalidDataException("There are no \"claimable_rewards\"");
        string[] ids = [.. bar.missions!.Take(rows.Count).Select(mission => mission.prize_bundle.bundle_id ?? "").Where(id => id != "").Distinct()];
        if (ids.Length < rows.Count)
            throw new InvalidDataException("Each of the \"claimable_rewards\" needs a mission that names an item of its own");

        return [.. rows.Zip(ids, (row, id) => new PassLeaf(id, Read(row!, "free"), Read(row!, "premium")))];
    }

    private static BundleSet Read(JsonNode row, string side) => new()
    {
        prize_bundle = row[$"{side}_reward_bundle"].Deserialize<PrizeBundle>(Json.Options),
        backup_prize_bundle = row[$"{side}_reward_backup_bundle"].Deserialize<PrizeBundle>(Json.Options),
    };
}
