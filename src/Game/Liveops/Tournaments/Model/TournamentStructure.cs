namespace Kestrane.Tolvik;

/// <summary>The configuration of a tournament. After the end it holds the result instead of the bar.</summary>
public sealed class TournamentStructure : BarEventStructure<TournamentConfig>
{
    /// <summary>"TournamentA" or "TournamentB".</summary>
    public string variant = "";
    public TournamentLeaderboardRecord ownerRecord;
    public List<TournamentLeaderboardRecord> records = [];
}

public sealed class TournamentConfig : LiveopsStructure
{
    public List<TournamentTier> tiers = [];

    /// <summary>The points with which the player joins a leaderboard.</summary>
    public int minimum_entry_score;

    /// <summary>The number of players on each leaderboard.</summary>
    public int bucket_capacity;
    public bool is_race;
    public string vcmultipliers_id = "";
}
