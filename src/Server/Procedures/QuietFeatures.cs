namespace Kestrane.Server;

/// <summary>
/// Games ask at their start also about what this server doesn't run yet, and may stop where nobody answers. Here they hear that
/// there is nothing. The procedure of a feature that comes takes the call over by itself.
/// </summary>
internal sealed class QuietFeatures
{
    [Procedure("GetMiniGame")]
    public string GetNothingByName(PlayerSession _) => "{}";

    [Procedure("GetCompletedTournament")]
    [Procedure("GetCompletedSeasonPass")]
    public string GetNoRecord(PlayerSession _) => "null";

    [Procedure("GetAllCardPackTypes")]
    public string GetEmptyList(PlayerSession _) => "[]";

    /// <summary>Without a date of the last trade it can't be read.</summary>
    [Procedure("GetCollection")]
    public string GetCollection(PlayerSession _) =>
        """
        {"PendingTrades":{},"Sets":{},"TradingConfig":{"tradable_rarities":[],"trade_limit_per_user":0,"trade_life_time_days":0},
        "TradeCountData":{"trade_count":0,"last_daily_trade_time":"2025-01-01T00:00:00Z"}}
        """;

    [Procedure("GetInviteData")]
    public string GetInvites(PlayerSession _) =>
        """
        {"invited_users":[],"images":[],
        "reward_config":{"invite_prize":{"bucket_size":1,"counter_size":5},"grand_prize":{"bucket_size":1,"counter_size":5}},
        "invite_rewards":{"player_invite_progress":{"counter":"0","bucket":"0"},"player_grand_prize_progress":{"counter":"0","bucket":"0"},
        "player_invite_multiplier_progress":{"counter":"0"}}}
        """;

    /// <summary>The program is not available.</summary>
    [Procedure("LoginToLoyalty")]
    public string LogInToLoyalty(PlayerSession _) => """{"status":0}""";
}
