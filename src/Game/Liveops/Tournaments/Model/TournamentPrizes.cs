namespace Kestrane.Tolvik;

internal static class TournamentPrizes
{
    /// <summary>Of a place, if it has one.</summary>
    public static CatalogItem? FindPrize(this Catalog catalog, TournamentTiers tiers, int rank) =>
        tiers.FindPrize(rank) is { } prize && !prize.IsEmpty() ? catalog.NewCatalogItemFromBundle(prize) : null;
}
