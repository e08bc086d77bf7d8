namespace Kestrane.Tolvik;

/// <param name="next_items">Further planned outcomes.</param>
/// <param name="overrides">The ids of planned outcomes that the default one replaces.</param>
/// <param name="bar_rewards">The treasure's rewards for the bars of events, by the events' ids.</param>
/// <param name="gae_extra_reward">The extra reward that the player gets at the end of the mission bar's current mission.</param>
/// <param name="season_pass">The total of the season pass after the turn.</param>
/// <param name="steps">The player's steps after paying. Set only if the server's count differs from the game's.</param>
/// <param name="bet">The steps that the server could take. Set only if they were fewer than the bet.</param>
/// <param name="bundles">Prizes of the turn. The game credits those that it has shown.</param>
/// <param name="is_raid_settled">The server has settled the last raid, because the game never reported its end.</param>
/// <param name="found">The outcome that the server has counted. Set only if it isn't the reported one.</param>
public readonly record struct ProcessTurnResult(
    List<BucketResult>? next_items, List<string>? overrides, Dictionary<string, SocialGameReward>? bar_rewards = null,
    GaeExtraReward? gae_extra_reward = null, SeasonPassCount? season_pass = null, long? steps = null, int? bet = null,
    List<PrizeBundle>? bundles = null, bool is_raid_settled = false, string? found = null);
