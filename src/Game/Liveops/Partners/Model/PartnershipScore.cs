namespace Kestrane.Tolvik;

/// <summary>What two have done for their house.</summary>
/// <param name="PartnerScore">As far as the player has seen it.</param>
public sealed record PartnershipScore(int UserScore, int PartnerScore)
{
    /// <summary>How far the house is.</summary>
    public int Location => UserScore + PartnerScore;
}
