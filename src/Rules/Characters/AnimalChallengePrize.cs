namespace Kestrane.Tolvik;

/// <summary>The prize for a score in the challenge.</summary>
public sealed class AnimalChallengePrize : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
