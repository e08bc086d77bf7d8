namespace Kestrane.Tolvik;

/// <summary>A prize, and the backup that players get if the prize isn't available to them.</summary>
public interface IPrizeBundleSet
{
    PrizeBundle prize_bundle { get; set; }
    PrizeBundle backup_prize_bundle { get; set; }
}
