using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports of the daily missions. Each report includes the state of the whole day.</summary>
public sealed class DailyMissionsAnalyticsHandler(
    DailyMissionGaeManager dailyMissionGaeManager, DailyMissionLiveopsManager dailyMissionLiveopsManager, Catalog catalog, Player player)
{
    private const string TABLE_NAME = "daily_missions";

    private MissionHandler Bar => dailyMissionGaeManager.Event!.GaeBase;

    /// <param name="details">Details in their order. Those without a value are left out.</param>
    public void SendEvent(string eventName, params IEnumerable<(string Key, object? Value)> details)
    {
        try
        {
            DailyMissionsEvent day = dailyMissionLiveopsManager.Event!;
            DailyMissionsGae bar = dailyMissionGaeManager.Event!;
            int milestone = dailyMissionGaeManager.GetCurrentMilestoneIndex();
            var report = new Dictionary<string, string?>
            {
                ["table"] = TABLE_NAME,
                ["event"] = string.Format(CultureInfo.InvariantCulture, eventName, TABLE_NAME),
                ["event_start_timestamp_daily"] = Dates.GetAnalyticsTimestamp(day.StartDate),
                ["event_end_timestamp_daily"] = Dates.GetAnalyticsTimestamp(day.EndDate),
                ["event_configuration_daily"] = day.Id,
                ["event_start_timestamp_gae"] = Dates.GetAnalyticsTimestamp(bar.StartDate),
                ["event_end_timestamp_gae"] = Dates.GetAnalyticsTimestamp(bar.EndDate),
                ["event_configuration_gae"] = bar.Id,
                ["missions_completed"] = Write(dailyMissionLiveopsManager.GetTotalCompletedMissions()),
                ["current_progression_milestone"] = milestone == -1 ? null : Write(milestone),
                ["progress_bar_points"] = Write(bar.GaeBase.Score),
                ["current_progress_bar"] = Write(dailyMissionGaeManager.GetCurrentGaeNumber()),
            };
            foreach ((string key, object? value) in details.Where(detail => detail.Value != null))
                report[key] = Write(value!);
            EventsManager.Instance.SendEvent(report!);
        }
        catch (Exception failure)
        {
            catalog.Report($"Reporting {eventName}", failure);
        }
    }

    /// <summary>Reports the state of the day when the player starts the game.</summary>
    public void SendLoginStatusEvent(string eventName) => SendEvent(eventName,
    [
        ("progress_bar_total_points", Bar.CurrentMission.goal), ("milestone_reward", PrizesOf(Bar.GetClosestMilestone())),
        ("bar_reward", PrizesOf(Bar.CurrentMission)),
        .. (dailyMissionLiveopsManager.GetCurrentMissionsStatus() ?? []).Select(mission => (mission.Key, (object?)mission.Value)),
    ]);

    public void SendMissionEvent(string eventName, DailyMission mission) => SendEvent(eventName,
        ("missions_count", dailyMissionLiveopsManager.GetMissionIndex(mission)), ("mission_type", mission.Type.ToString()),
        ("mission_goal", mission.Goal), ("mission_current_points", mission.DailyMissionsGaePoints),
        ("mission_reward", dailyMissionLiveopsManager.GetMissionTotalPrizeById(mission)));

    public void OnDailyMissionScoreAdded(string eventName, int addedScore) => SendEvent(eventName,
        ("progress_bar_total_points", Bar.CurrentMission.goal), ("milestone_reward", PrizesOf(Bar.GetClosestMilestone())),
        ("points_collected", addedScore), PointsToMilestone);

    /// <param name="score">The score of the milestone, or of the mission's end.</param>
    public void OnMilestoneCompleted(Mission mission, int score, string eventRewardCollected, string eventBarMilestoneCompleted)
    {
        Mission reached = mission.milestones?.Find(milestone => milestone.goal == score) ?? mission;
        foreach (string eventName in (string[])[eventRewardCollected, eventBarMilestoneCompleted])
        {
            SendEvent(eventName,
                ("progress_bar_total_points", Bar.CurrentMission.goal), ("progress_bar_points", reached.goal),
                ("milestone_reward", Bar.GetClosestMilestone() == null ? null : PrizesOf(reached)), PointsToMilestone);
        }
    }

    public void NewMilestoneStarted(string eventName)
    {
        int index = dailyMissionGaeManager.GetCurrentMilestoneIndex();
        Mission next = index >= 0 && Bar.CurrentMission.milestones is { } milestones && index < milestones.Count
            ? milestones[index] : Bar.CurrentMission;
        SendEvent(eventName,
            ("current_progression_milestone", index + 1), ("progress_bar_total_points", Bar.CurrentMission.goal),
            ("milestone_reward", PrizesOf(next)), ("current_progression_milestone_total_points", next.goal - Bar.Score));
    }

    public void OnBarEnded(Mission gaeFullBarMission, string eventName) => SendEvent(eventName,
        ("progress_bar_points", gaeFullBarMission.goal), ("current_progress_bar", dailyMissionGaeManager.GetCurrentGaeNumber() - 1),
        ("progress_bar_total_points", Bar.LastMission!.goal), ("milestone_reward", PrizesOf(Bar.GetClosestMilestone())), PointsToMilestone);

    public void OnNewBarStarted(
        Mission currentMission, Mission lastMission, int amountGaeToGive, string eventFinalRewardCollected, string eventProgressBarStarted)
    {
        SendEvent(eventFinalRewardCollected,
            ("progress_bar_points", lastMission.goal), ("current_progress_bar", dailyMissionGaeManager.GetCurrentGaeNumber() - 1),
            ("progress_bar_total_points", Bar.LastMission!.goal), ("milestone_reward", PrizesOf(lastMission)),
            ("bar_reward", PrizesOf(Bar.LastMission)), PointsToMilestone);
        SendEvent(eventProgressBarStarted,
            ("progress_bar_points", amountGaeToGive), ("progress_bar_total_points", Bar.CurrentMission.goal),
            ("milestone_reward", Bar.GetClosestMilestone() == null ? null : PrizesOf(currentMission)), PointsToMilestone);
    }

    private (string, object?) PointsToMilestone =>
        ("current_progression_milestone_total_points", Bar.GetClosestMilestone() is { } closest ? closest.goal - Bar.Score : null);

    private Dictionary<string, long>? PrizesOf(Mission? mission) => mission == null ? null : catalog.ItemRewardsForAnalytics(
        catalog.GetValidPrize(mission), Bar.VCMultipliersId, player.GetLevel(), 1);

    private static string Write(object value) => value is string or int or long
        ? Convert.ToString(value, CultureInfo.InvariantCulture)!
        : Json.Write(value);
}
