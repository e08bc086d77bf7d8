namespace Kestrane.Tolvik;

/// <summary>The server's record of an event, and of the player's state in it.</summary>
public sealed class UserLiveopEvent
{
    /// <summary>Data about the player in the event's own format.</summary>
    public object? custom_data;

    public string id { get; set; } = "";

    /// <summary>The event's configuration in its own format; null when it doesn't run.</summary>
    public object? active_event { get; set; }
    public int score { get; set; }
    public int virtual_currency { get; set; }

    public int gae_score { get; set; }
    public PartnershipScoreEventState? partnership_score_event_state { get; set; }
    public SeasonPassProgress? season_pass_progress { get; set; }
    public int album_completion_count { get; set; }
    public MissionsProgress? daily_missions_progress { get; set; }
    public bool is_complete { get; set; }
    public string server_time { get; set; } = "";

    /// <summary>A <see cref="LiveopsStatus"/>.</summary>
    public int status { get; set; }
    public bool is_consecutive { get; set; }
    public int chain_index { get; set; }
    public int chain_total { get; set; }

    /// <summary>The configuration as JSON; null when there is none. It can arrive as an object, or as JSON in a string.</summary>
    public string? GetConfiguration() => active_event switch
    {
        null or "null" => null,
        string text => text,
        _ => Json.Write(active_event)
    };

    /// <exception cref="FormatException">The server's time can't be read.</exception>
    public LiveopsConfig ToConfig(int playerLevel) => new()
    {
        playerLevel = playerLevel,
        userGaeScore = gae_score,
        score = score,
        partnershipScoreEventState = partnership_score_event_state,
        seasonPassUserProgress = season_pass_progress,
        albumsCompletionCount = album_completion_count,
        dailyMissionUserProgress = daily_missions_progress,
        virtualCurrency = virtual_currency,
        isComplete = is_complete,
        isConsecutive = is_consecutive,
        chainIndex = chain_index,
        chainTotal = chain_total,
        custom_data = custom_data,
        status = status,
        serverTime = Dates.ReadServerDate(server_time)
    };
}

public sealed class PartnershipScoreEventState
{
    public Dictionary<string, PartnershipScoreStatus> partnership_scores { get; set; } = [];
    public List<string> partner_user_ids { get; set; } = [];
}

public sealed class PartnershipScoreStatus
{
    public int userScore, lastSeenPartnerScore, currentPartnerScore;
}

public sealed class SeasonPassProgress
{
    public bool is_premium { get; set; }
    public UserRewards user_rewards { get; set; } = new();
}

public sealed class UserRewards
{
    public Dictionary<string, bool> free_rewards { get; set; } = [];
    public Dictionary<string, bool> premium_rewards { get; set; } = [];
}
