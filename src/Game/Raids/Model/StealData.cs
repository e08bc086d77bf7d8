namespace Kestrane.Tolvik;

/// <summary>A steal that was found; members by their names on the server.</summary>
/// <param name="minimum_prize">Coins that the thief has from the start, for a bet of 1.</param>
/// <param name="potential_prize">Coins of the jackpot, all in all.</param>
/// <param name="turns">What is in the boxes, in the order in which they are opened.</param>
public sealed record StealData(
    string match_id, OpponentRecord opponent, string? opponent_type, int minimum_prize, int potential_prize, List<StealStep> turns);
