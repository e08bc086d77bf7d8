namespace Kestrane.Tolvik;

/// <summary>The prizes by places in a tournament.</summary>
public sealed class TournamentTiers(IPrizeCatalog catalog, IReadOnlyList<TournamentTier> tiers)
{
    /// <summary>The tier of each place, from the first on. Gaps between tiers are closed: the next tier moves up.</summary>
    public List<TournamentTier> GetTournamentTierByRank() =>
        [.. tiers.SelectMany(tier => Enumerable.Repeat(tier, Math.Max(0, tier.end - tier.start + 1)))];

    /// <summary>A place beyond the last tier brings nothing.</summary>
    public PrizeBundle? FindPrize(int rank) => rank < 1 ? null : GetTournamentTierByRank().ElementAtOrDefault(rank - 1)?.FindPrize(catalog);
}
