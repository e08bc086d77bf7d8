/*
 * Turns a stored steal into JSON for the raider's game, with its boxes in their stored order and
 * one closing box.
 */
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A steal for a pillar, with the content of all boxes. The game opens them without asking the server.</summary>
internal sealed record StealReply(
    [property: JsonPropertyName("match_id")] string Match,
    [property: JsonPropertyName("opponent")] Opponent Opponent,
    [property: JsonPropertyName("opponent_type")] string Kind,
    [property: JsonPropertyName("minimum_prize")] int Minimum,
    [property: JsonPropertyName("potential_prize")] int Potential,
    [property: JsonPropertyName("turns")] List<StealReply.Box> Boxes)
{
    /// <summary>
    /// Three stored boxes give four turns, which is why RaidMatches takes Boxes.Count + 1 as all
    /// opened. The amounts are for a bet of 1; bet and multiplier are applied only at payment.
    /// </summary>
    public StealReply(string match, ITarget target, FoundRaid found) : this(
        match, new Opponent(target), target.Kind, found.Least, found.Best,
        [.. found.Boxes.Select(coins => new Box("steal_empty", coins)), new Box(found.EndsWell ? "steal_jackpot" : "steal_mine", 0)])
    {
    }

    internal sealed record Box([property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("prize")] Dictionary<string, int> Prize)
    {
        /// <summary>
        /// The closing box keeps the coin entry too, with 0.
        /// </summary>
        public Box(string id, int coins) : this(id, new Dictionary<string, int> { [Currencies.COINS] = coins })
        {
        }
    }
}
