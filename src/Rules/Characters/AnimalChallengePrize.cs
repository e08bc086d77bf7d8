namespace Kestrane.Tolvik;

/// <summary>What a score on the way to an animal brings.</summary>
public sealed class AnimalChallengePrize : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
