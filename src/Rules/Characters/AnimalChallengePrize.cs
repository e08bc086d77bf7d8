namespace Kestrane.Tolvik;

public sealed class AnimalChallengePrize : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
