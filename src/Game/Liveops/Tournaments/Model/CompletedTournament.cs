namespace Kestrane.Tolvik;

/// <summary>The result of a tournament, until the player has collected the prize.</summary>
public sealed class CompletedTournament
{
    private readonly Client client;
    private readonly Catalog catalog;
    private readonly TournamentTiers tiers;

    /// <exception cref="FormatException">A date can't be read.</exception>
    private CompletedTournament(Client client, Catalog catalog, TournamentStructure ended)
    {
        (this.client, this.catalog) = (client, catalog);
        TournamentConfig config = ended.config!;
        ID = $"{config.id}_{ended.art!.id}";
        (Variant, Title, IsRace, VCMultipliersId) = (ended.variant, config.title, config.is_race, config.vcmultipliers_id);
        (OwnerRecord, Records, Images) = (ended.ownerRecord, ended.records, ended.art!.images);
        (StartTime, EndTime) = (Dates.ReadServerDate(ended.schedule!.start_time), Dates.ReadServerDate(ended.schedule.client_end_time));
        tiers = new TournamentTiers(catalog, config.tiers);
    }

    public string ID { get; }

    /// <summary>"TournamentA" or "TournamentB".</summary>
    public string Variant { get; }
    public string Title { get; }
    public bool IsRace { get; }
    public string VCMultipliersId { get; }
    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public TournamentLeaderboardRecord OwnerRecord { get; }

    /// <summary>Best first.</summary>
    public IReadOnlyList<TournamentLeaderboardRecord> Records { get; }

    public IReadOnlyList<Dictionary<string, object?>> Images { get; }

    /// <summary>
    /// The prize for the player's rank, if there is one. It is looked up late, because the album that decides about cards loads after the result.
    /// </summary>
    public CatalogItem? Prize => FindPrize(OwnerRecord.rank);

    /// <summary>Returns the prize for a rank; null when it has none.</summary>
    public CatalogItem? FindPrize(int rank) => catalog.FindPrize(tiers, rank);

    /// <summary>Fetches the result; null when there is nothing to collect.</summary>
    public static async Task<CompletedTournament?> Fetch(Client client, Catalog catalog, string variant) =>
        await client.GetCompletedTournament(variant) is { } ended ? new CompletedTournament(client, catalog, ended) : null;

    public Task Grant() => client.GrantCompletedTournament(Variant);
}
