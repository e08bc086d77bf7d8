namespace Kestrane.Tolvik;

internal static class TournamentPrizes
{
    /// <summary>Returns the prize for a rank; null when it has none.</summary>
    public static CatalogItem? FindPrize(this Catalog catalog, TournamentTiers tiers, int rank) =>
        tiers.FindPrize(rank) is { } prize && !prize.IsEmpty() ? catalog.NewCatalogItemFromBundle(prize) : null;
}
