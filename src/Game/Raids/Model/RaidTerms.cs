namespace Kestrane.Tolvik;

/// <summary>The conditions of a raid, which stay the same until its end, whatever changes on the board meanwhile.</summary>
/// <param name="Bet">The bet of the turn that has led to the raid.</param>
/// <param name="Multiplier">A booster's factor for the coins of a steal; 1 without a booster.</param>
/// <param name="PlayerModel">The asset of the player's character.</param>
/// <param name="OpponentModel">The asset of the opponent's character, for steals.</param>
/// <param name="PlayerName">The player's name, and their picture's name or web address, which stay at a broken building.</param>
public sealed record RaidTerms(
    int Bet = 1, bool IsLiteMode = false, int Multiplier = 1, string PlayerModel = "Characters/Fox", string OpponentModel = "Characters/Rabbit",
    BetType BetType = BetType.low, string PlayerName = "", string PlayerFace = "");
