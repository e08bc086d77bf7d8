namespace Kestrane.Tolvik;

/// <summary>A run of a tournament or a race: the player with the most points wins the leaderboard.</summary>
public sealed class Tournament : BarLiveopsEvent<Tournament>
{
    private Client client = null!;

    public TournamentTiers Prizes { get; private set; } = null!;

    /// <summary>The points with which the player joins a leaderboard.</summary>
    public int MinimumToUnlock { get; private set; }
    public int BucketCapacity { get; private set; }
    public string VCMultipliersId { get; private set; } = "";
    public bool IsRace { get; private set; }

    /// <summary>The player's rank according to the last answer; 0 before that.</summary>
    public int CurrentRank { get; private set; }

    /// <summary>The board's id; empty until it is known.</summary>
    public string LeaderboardID { get; private set; } = "";
    public int TotalScore => GaeBase.Total;

    public bool WasPlayerJoined() => TotalScore >= MinimumToUnlock;

    public async Task<TournamentLeaderboard?> GetLeaderboard()
    {
        TournamentLeaderboard? board = await client.GetTournamentLeaderboard(LiveopsId);
        if (board != null)
            Take(board.ownerRecord);
        return board;
    }

    /// <summary>Takes over the player's place on the board.</summary>
    internal void Take(TournamentLeaderboardRecord own) => (CurrentRank, LeaderboardID) = (own.rank, own.leaderboard_id);

    /// <summary>Adds points without granting prizes, because races have none on the way.</summary>
    public void GrantRaceScore(int amount)
    {
        GaeBase.GrantScore(amount);
        GaeBase.GrantTotalScore(amount);
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        TournamentStructure full = Json.Read<TournamentStructure>(res)!;
        Take(full, config);
        TournamentConfig own = full.config!;
        Prizes = new TournamentTiers(catalog, own.tiers);
        (MinimumToUnlock, BucketCapacity) = (own.minimum_entry_score, own.bucket_capacity);
        (VCMultipliersId, IsRace) = (own.vcmultipliers_id, own.is_race);
        await TakeBar(full.GaeBase, config);
        return config.serverTime;
    }
}
