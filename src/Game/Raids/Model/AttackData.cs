namespace Kestrane.Tolvik;

/// <summary>An attack that was found; members by their names on the server.</summary>
/// <param name="is_available">Can be attacked now.</param>
/// <param name="success_prize">Coins for a broken building, for a bet of 1.</param>
/// <param name="fail_prize">The same for one that a shield has saved.</param>
public sealed record AttackData(
    string match_id, OpponentRecord opponent, string? opponent_type, List<PlayerIslandItemRecord> island_items,
    List<Dictionary<string, object?>> attackers, List<Dictionary<string, object?>> attack_facebook_friends, bool is_available,
    bool has_sheild, int success_prize, int fail_prize);
