namespace Kestrane.Tarnhold;

/// <summary>The names of the reports, and the bar's moments at which they are sent.</summary>
public sealed partial class DailyMissionsManager
{
    private const string ANALYTICS_DAILY_MISSIONS_ENTER_MISSIONS_WORLD = "enter_missions_world";
    private const string ANALYTICS_DAILY_MISSIONS_REWARD_CLAIMED = "missions_reward_claimed";
    private const string ANALYTICS_DAILY_MISSIONS_GROUP_COMPLETED = "missions_group_completed";
    private const string ANALYTICS_DAILY_MISSIONS_GROUP_STARTED = "missions_group_started";
    private const string ANALYTICS_DAILY_MISSIONS_LOGIN_STATUS = "missions_login_status";
    private const string ANALYTICS_DAILY_MISSIONS_EVENT_JOINED = "missions_event_joined";
    private const string ANALYTICS_DAILY_MISSIONS_COMPLETED = "missions_completed";
    private const string ANALYTICS_PROGRESS_BAR_POINTS_COLLECTED = "progress_bar_points_collected";
    private const string ANALYTICS_PROGRESS_BAR_MILESTONE_COMPLETED = "progress_bar_milestone_completed";
    private const string ANALYTICS_PROGRESS_BAR_MILESTONE_STARTED = "progress_bar_milestone_started";
    private const string ANALYTICS_PROGRESS_BAR_MILESTONE_REWARD_COLLECTED = "progress_bar_milestone_reward_collected";
    private const string ANALYTICS_PROGRESS_BAR_FINAL_REWARD_COLLECTED = "progress_bar_final_reward_collected";
    private const string ANALYTICS_PROGRESS_BAR_COMPLETED = "progress_bar_completed";
    private const string ANALYTICS_PROGRESS_BAR_STARTED = "progress_bar_started";

    private void ReportBar(GaeBarHandler bar)
    {
        bar.OnMilestoneCompleted += (mission, score) =>
        {
            analyticsHandler.OnMilestoneCompleted(
                mission, score, ANALYTICS_PROGRESS_BAR_MILESTONE_REWARD_COLLECTED, ANALYTICS_PROGRESS_BAR_MILESTONE_COMPLETED);
            analyticsHandler.NewMilestoneStarted(ANALYTICS_PROGRESS_BAR_MILESTONE_STARTED);
        };
        bar.OnBarEnded += (mission, _) => analyticsHandler.OnBarEnded(mission, ANALYTICS_PROGRESS_BAR_COMPLETED);
        bar.OnNewBarStarted += (current, last, points) => analyticsHandler.OnNewBarStarted(
            current, last, points, ANALYTICS_PROGRESS_BAR_FINAL_REWARD_COLLECTED, ANALYTICS_PROGRESS_BAR_STARTED);
    }
}
