namespace Kestrane.Tolvik;

/// <summary>A reward and what is given when it isn't available.</summary>
public interface IPrizeBundleSet
{
    PrizeBundle prize_bundle { get; set; }
    PrizeBundle backup_prize_bundle { get; set; }
}
