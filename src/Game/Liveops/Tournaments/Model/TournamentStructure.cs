namespace Kestrane.Tolvik;

/// <summary>The configuration of a tournament. At its end there is no bar in it any more, but how all have ended.</summary>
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

    /// <summary>With so many points the player is on a board.</summary>
    public int minimum_entry_score;

    /// <summary>So many are on each.</summary>
    public int bucket_capacity;
    public bool is_race;
    public string vcmultipliers_id = "";
}
