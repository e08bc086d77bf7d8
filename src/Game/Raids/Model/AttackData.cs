namespace Kestrane.Tolvik;

/// <summary>A found attack. The members have the names of the server's fields.</summary>
/// <param name="is_available">Whether the island can be attacked now.</param>
/// <param name="success_prize">The coins for a broken building, for a bet of 1.</param>
/// <param name="fail_prize">The coins for a building that a shield has saved, for a bet of 1.</param>
public sealed record AttackData(
    string match_id, OpponentRecord opponent, string? opponent_type, List<PlayerIslandItemRecord> island_items,
    List<Dictionary<string, object?>> attackers, List<Dictionary<string, object?>> attack_facebook_friends, bool is_available,
    bool has_sheild, int success_prize, int fail_prize);
