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

    /// <summary>What the player would get now; nothing when the catalog doesn't know it.</summary>
    public CatalogItem? FindPrize(Catalog catalog) => prize_bundle.IsEmpty()
        ? catalog.Find(prize)
        : catalog.NewCatalogItemFromBundle(backup_prize_bundle.IsEmpty() ? prize_bundle : catalog.GetValidPrizeBundle(this));
}
