namespace Kestrane.Tolvik;

/// <summary>The prizes of a contest by place.</summary>
public sealed class TournamentTiers(IPrizeCatalog catalog, IReadOnlyList<TournamentTier> tiers)
{
    /// <summary>Returns the tier of each place, from the first on. If there is a gap between two tiers, the next tier moves up.</summary>
    public List<TournamentTier> GetTournamentTierByRank() =>
        [.. tiers.SelectMany(tier => Enumerable.Repeat(tier, Math.Max(0, tier.end - tier.start + 1)))];

    /// <summary>Returns the prize of a place; null after the last tier.</summary>
    public PrizeBundle? FindPrize(int rank) => rank < 1 ? null : GetTournamentTierByRank().ElementAtOrDefault(rank - 1)?.FindPrize(catalog);
}
