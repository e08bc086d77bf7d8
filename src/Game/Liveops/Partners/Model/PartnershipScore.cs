namespace Kestrane.Tolvik;

/// <summary>The scores that two partners have contributed to their house.</summary>
/// <param name="PartnerScore">The partner's score, as far as the player has seen it.</param>
public sealed record PartnershipScore(int UserScore, int PartnerScore)
{
    /// <summary>The progress of the house.</summary>
    public int Location => UserScore + PartnerScore;
}
