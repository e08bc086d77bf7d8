namespace Kestrane.Tolvik;

/// <param name="next_items">Further outcomes.</param>
/// <param name="overrides">Outcomes ahead that give way to the default one.</param>
/// <param name="bar_rewards">What the treasure has brought on the bars of events, by their names.</param>
/// <param name="gae_extra_reward">Waits at the end of the mission bar's mission from now on.</param>
/// <param name="season_pass">All that the season's steps have come to.</param>
/// <param name="steps">What the player had left after paying, when the server has counted otherwise than the game.</param>
/// <param name="bet">What the server could take, when it was less than the bet.</param>
/// <param name="bundles">Prizes of the turn. The game credits those that it has shown.</param>
/// <param name="is_raid_settled">The server has paid the last raid, whose end it had never heard of.</param>
public readonly record struct ProcessTurnResult(
    List<BucketResult>? next_items, List<string>? overrides, Dictionary<string, SocialGameReward>? bar_rewards = null,
    GaeExtraReward? gae_extra_reward = null, SeasonPassCount? season_pass = null, long? steps = null, int? bet = null,
    List<PrizeBundle>? bundles = null, bool is_raid_settled = false);
