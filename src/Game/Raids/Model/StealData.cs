namespace Kestrane.Tolvik;

/// <summary>A found steal. The members have the names of the server's fields.</summary>
/// <param name="minimum_prize">The coins that the player has from the start, for a bet of 1.</param>
/// <param name="potential_prize">The total coins with the jackpot, for a bet of 1.</param>
/// <param name="turns">The contents of the boxes, in the order in which they are opened.</param>
public sealed record StealData(
    string match_id, OpponentRecord opponent, string? opponent_type, int minimum_prize, int potential_prize, List<StealStep> turns);
