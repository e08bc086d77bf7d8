namespace Kestrane.Tolvik;

/// <summary>How a tournament has ended for the player, until she has collected what it has brought.</summary>
public sealed class CompletedTournament
{
    private readonly Client client;
    private readonly Catalog catalog;
    private readonly TournamentTiers tiers;

    /// <exception cref="FormatException">A date isn't one.</exception>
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

    /// <summary>The event's name.</summary>
    public string Variant { get; }
    public string Title { get; }
    public bool IsRace { get; }
    public string VCMultipliersId { get; }
    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public TournamentLeaderboardRecord OwnerRecord { get; }

    /// <summary>Best first.</summary>
    public IReadOnlyList<TournamentLeaderboardRecord> Records { get; }

    /// <summary>What the server has chosen for its pages.</summary>
    public IReadOnlyList<Dictionary<string, object?>> Images { get; }

    /// <summary>
    /// Of the player's place, if it has one. Whether cards can be had is seen when it is asked for: the result is known before the album.
    /// </summary>
    public CatalogItem? Prize => catalog.FindPrize(tiers, OwnerRecord.rank);

    /// <summary>Nothing while there is nothing to be collected.</summary>
    public static async Task<CompletedTournament?> Fetch(Client client, Catalog catalog, string variant) =>
        await client.GetCompletedTournament(variant) is { } ended ? new CompletedTournament(client, catalog, ended) : null;

    /// <summary>The server pays it.</summary>
    public Task Grant() => client.GrantCompletedTournament(Variant);
}
