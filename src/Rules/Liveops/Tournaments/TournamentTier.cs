namespace Kestrane.Tolvik;

/// <summary>The places in a contest that have the same prize.</summary>
public sealed class TournamentTier : IPrizeBundleSet
{
    /// <summary>The first place of the tier; <see cref="end"/> is the last one.</summary>
    public int start { get; set; }
    public int end { get; set; }

    /// <summary>The id of a catalog item, if there is no bundle.</summary>
    public string prize { get; set; } = "";
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>Returns the prize that the player can get now.</summary>
    public PrizeBundle FindPrize(IPrizeCatalog catalog) =>
        prize_bundle.IsEmpty() ? new PrizeBundle { bundle_id = prize }
        : backup_prize_bundle.IsEmpty() ? prize_bundle
        : catalog.GetValidPrizeBundle(this);
}
