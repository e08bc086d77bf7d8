namespace Kestrane.Tolvik;

/// <summary>Places with the same prize.</summary>
public sealed class TournamentTier : IPrizeBundleSet
{
    /// <summary>The first and the last of them.</summary>
    public int start { get; set; }
    public int end { get; set; }

    /// <summary>An item of the catalog, where there is no bundle.</summary>
    public string prize { get; set; } = "";
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>What the player would get now.</summary>
    public PrizeBundle FindPrize(IPrizeCatalog catalog) =>
        prize_bundle.IsEmpty() ? new PrizeBundle { bundle_id = prize }
        : backup_prize_bundle.IsEmpty() ? prize_bundle
        : catalog.GetValidPrizeBundle(this);
}
