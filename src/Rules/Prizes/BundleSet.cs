namespace Kestrane.Tolvik;

/// <summary>A reward and what is given when it isn't available, as the server sends them.</summary>
public sealed class BundleSet : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
