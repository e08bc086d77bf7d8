namespace Kestrane.Tolvik;

public sealed class SeasonPassConfigServerData : LiveopsStructure
{
    /// <summary>Maps the currency of the savings to the one that is paid out.</summary>
    public Dictionary<string, string> bank_currencies = [];

    /// <summary>The rewards from the first leaf upwards.</summary>
    public List<MilestoneRewards> claimable_rewards = [];
}

/// <summary>The prizes of a leaf.</summary>
public sealed class MilestoneRewards
{
    public PrizeBundle free_reward_bundle, free_reward_backup_bundle, premium_reward_bundle, premium_reward_backup_bundle;
}

/// <summary>The configuration of a completed season, with the player's progress in it.</summary>
public sealed class CompletedSeasonPassFullConfigServerData
{
    public SeasonPassProgress? user_progress;
    public SeasonPassConfigServerData? config;
    public EventArt? art;
    public string start_time = "", client_end_time = "";
    public int score;

    /// <summary>The savings by currency code. Each season has its own.</summary>
    public Dictionary<string, long> saved = [];
    public GaeBaseServerData? GaeBase;
}
