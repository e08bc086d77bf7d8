using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed partial class GAEEventManager
{
    private const string TABLE = "gae";
    private const string ANALYTICS_PLAYER_JOINED_GAE = "player_joined_gae";
    private const string ANALYTICS_GAE_LOGIN_STATUS = "gae_login_status";
    private const string ANALYTICS_LOCKED_GAE_BADGE_CLICKED = "locked_gae_badge_clicked";
    private const string ANALYTICS_GAE_POPUP_OPENED = "gae_popup_opened";
    private const string ANALYTICS_GAE_POPUP_CLOSED = "gae_popup_closed";
    private const string ANALYTICS_GAE_POINTS_COLLECTED = "gae_points_collected";
    private const string ANALYTICS_MILESTONE_STARTED = "milestone_started";
    private const string ANALYTICS_MILESTONE_COMPLETED = "milestone_completed";
    private const string ANALYTICS_NEW_BAR_STARTED = "new_bar_started";
    private const string ANALYTICS_REWARD_COLLECTED = "reward_collected";
    private const string ANALYTICS_BAR_COMPLETED = "bar_completed";

    private bool loginEventSent;

    /// <summary>Raised when the last mission of a turn is complete, and its prize is on the way.</summary>
    public event Action? OnBarCompleted;

    private void FollowBar(GaeBarHandler bar)
    {
        bar.OnNewMilestoned += milestone => SendEvent(ANALYTICS_MILESTONE_STARTED, milestone: milestone);
        bar.OnMilestoneCompleted += (_, milestone) => SendEvent(ANALYTICS_MILESTONE_COMPLETED, milestone: milestone);
        bar.OnNewBarStarted += (_, _, points) => SendEvent(ANALYTICS_NEW_BAR_STARTED, points: points, barScore: points);
        bar.OnGaePrizeGrantStart += (prizes, mission, _, milestone) => SendEvent(
            ANALYTICS_REWARD_COLLECTED, mission, milestone: milestone,
            details: [("collected_reward", Json.Write(prizes)), ("mes_reward", Frame.MarketTokens.Report(prizes, LiveopsID, Event!.Id))]);
        bar.OnBarEnded += (mission, points) =>
        {
            SendEvent(ANALYTICS_BAR_COMPLETED, mission, points, Event!.GaeBase.Mission - 1, mission.goal, milestone: -1,
                details: [("mes_reward", Frame.MarketTokens.Describe(bar.GetGaeMissionBundlePrize(mission)))]);
            OnBarCompleted.Raise();
        };

        if (!loginEventSent)
        {
            loginEventSent = true;
            SendEvent(ANALYTICS_GAE_LOGIN_STATUS);
        }
    }

    private void ReportPoints(int points, string source) => SendEvent(
        ANALYTICS_GAE_POINTS_COLLECTED, points: points, total: Event!.GaeBase.Total + points, details: [("source", source)]);

    /// <param name="mission">The current one, unless another is meant.</param>
    /// <param name="points">The points that have just arrived.</param>
    /// <param name="barScore">The points in the mission, including those that have just arrived.</param>
    /// <param name="milestone">The score of the stop in question.</param>
    private void SendEvent(
        string name, Mission? mission = null, int? points = null, int? index = null, int? barScore = null, int? total = null,
        int? milestone = null, params IEnumerable<(string Key, object? Value)> details)
    {
        if (Event is not { } gae || Bar == null)
            return;

        MissionHandler bar = gae.GaeBase;
        mission ??= bar.CurrentMission;
        int missionIndex = index ?? bar.Mission;
        string start = Dates.GetAnalyticsTimestamp(gae.StartDate), end = Dates.GetAnalyticsTimestamp(gae.EndDate);
        var known = new Dictionary<string, object?>
        {
            ["current_bar"] = missionIndex + 1,
            ["bar_point_status"] = barScore ?? Math.Min(bar.Score + (points ?? 0), mission.goal),
            ["bar_points_length"] = mission.goal,
            ["points_collected_accum"] = total ?? bar.Total,
            ["event_configuration"] = gae.Title,
            ["gae_start_date"] = start,
            ["gae_end_date"] = end,
            ["gae_start_timestamp"] = start,
            ["gae_end_timestamp"] = end,
            ["gae_id"] = gae.Id,
            ["gae_user_event_id"] = Texts.HashString(Player.GetPlayFabId() + start + end),
            ["current_bet"] = game.bet.value,
        };
        foreach ((string key, string value) in Bar.BuildDataForEvent(mission, milestone))
            known.TryAdd(key, value);

        MissionExtraReward? extra = bar.ExtraRewards.GetValueOrDefault(missionIndex);
        known["is_extra_reward_active"] = extra != null;
        if (extra != null)
        {
            known["final_bar_extra_reward"] = RewardsJson.ConvertToRewardsJson(Bar.GetGaeMissionBundlePrize(extra));
            known["extra_reward_start_time"] = Frame.Preferences.GetText(EXTRA_REWARD_START_TIME_ID, Dates.GetAnalyticsTimestamp(Player.ServerTime));
            known["extra_reward_end_time"] = Dates.GetAnalyticsTimestamp(extra.EndDate);
        }

        known["is_bar_breaker"] = boosterMultiplier > 1;
        known["points_collected"] = points;
        Send(TABLE, name, known.Select(entry => (entry.Key, entry.Value)).Concat(details));
    }
}
