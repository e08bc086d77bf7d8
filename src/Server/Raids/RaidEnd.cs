using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <param name="Operation">The answer's operation code.</param>
internal sealed record RaidEnd(long Operation, RaidRewards Rewards);

/// <summary>The points that a raid brings besides its coins.</summary>
/// <param name="IsCounted">Whether a turn has led to the raid. Only then its coins are paid and missions count it.</param>
internal sealed record RaidRewards(
    [property: JsonPropertyName("gae_prize_reward")] RaidReward Bar,
    [property: JsonPropertyName("tournament_a_prize_reward")] RaidReward TournamentA,
    [property: JsonPropertyName("tournament_b_prize_reward")] RaidReward TournamentB,
    [property: JsonPropertyName("is_counted")] bool IsCounted = false)
{
    public static readonly RaidRewards None = new(RaidReward.None, RaidReward.None, RaidReward.None);
}

/// <param name="Bundles">The prizes of each goal that was reached, one bundle for each, in order.</param>
/// <param name="Points">The points added to the bar.</param>
internal sealed record RaidReward(
    [property: JsonPropertyName("is_granted")] bool IsGranted, [property: JsonPropertyName("bundles")] List<PrizeBundle> Bundles,
    [property: JsonPropertyName("points")] int Points = 0)
{
    public static readonly RaidReward None = new(false, []);
}
