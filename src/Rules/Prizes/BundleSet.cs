namespace Kestrane.Tolvik;

/// <summary>A prize and its backup, as the server sends them.</summary>
public sealed class BundleSet : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
