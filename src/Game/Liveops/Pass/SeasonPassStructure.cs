namespace Kestrane.Tolvik;

/// <summary>A season pass as the server configures it.</summary>
public sealed class SeasonPassConfigServerData : LiveopsStructure
{
    /// <summary>From the code in which is saved up to the one that is paid out.</summary>
    public Dictionary<string, string> bank_currencies = [];

    /// <summary>From the first leaf upwards.</summary>
    public List<MilestoneRewards> claimable_rewards = [];
}

/// <summary>What lies beside one leaf.</summary>
public sealed class MilestoneRewards
{
    public PrizeBundle free_reward_bundle, free_reward_backup_bundle, premium_reward_bundle, premium_reward_backup_bundle;
}

/// <summary>A season that is over, and what the player has made of it.</summary>
public sealed class CompletedSeasonPassFullConfigServerData
{
    public SeasonPassProgress? user_progress;
    public SeasonPassConfigServerData? config;
    public EventArt? art;
    public string start_time = "", client_end_time = "";
    public int score;

    /// <summary>What was saved up in it, by the currency's code. The next season saves anew.</summary>
    public Dictionary<string, long> saved = [];
    public GaeBaseServerData? GaeBase;
}
