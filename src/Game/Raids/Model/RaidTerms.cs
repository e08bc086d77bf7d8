namespace Kestrane.Tolvik;

/// <summary>What counts from a raid's beginning to its end, whatever changes on the board meanwhile.</summary>
/// <param name="Bet">Of the turn that has led to it.</param>
/// <param name="Multiplier">Of a booster that makes more of a steal; 1 without one.</param>
/// <param name="PlayerModel">The asset of the animal that the player plays with.</param>
/// <param name="OpponentModel">The same for a steal's opponent.</param>
public sealed record RaidTerms(
    int Bet = 1, bool IsLiteMode = false, int Multiplier = 1, string PlayerModel = "Characters/Fox", string OpponentModel = "Characters/Rabbit",
    BetType BetType = BetType.low);
