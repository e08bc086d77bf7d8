using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports the progress of tasks in offers. The start of a task is reported once for each run of its offer.</summary>
public sealed class TaskInOfferReports(Catalog catalog, Player player, GameHost host) : IFeature
{
    public const string COMPLETED = "task_completed", COMPLETED_EARLY = "unlocked_progression_mission_completed", COLLECTED = "task_reward_collected";
    private const string TABLE_NAME = "tasks_in_promotion", STARTED = "new_tasks_started";
    private const string REPORTED_KEY = "task_in_offer_new_tasks_started_reported";
    private const char REPORTED_KEYS_SEPARATOR = '\n';

    private readonly HashSet<string> reported =
        [.. host.Preferences.GetText(REPORTED_KEY).Split(REPORTED_KEYS_SEPARATOR, StringSplitOptions.RemoveEmptyEntries)];

    public void SendStart(TaskInOfferAnalyticsData data)
    {
        if (reported.Add(data.MissionItem.UniqId))
            Send(STARTED, data);
    }

    public void Send(string name, TaskInOfferAnalyticsData data)
    {
        TaskInOfferMission task = data.MissionItem;
        Reports.Send(TABLE_NAME, name,
        [
            ("offer_id", task.MultiOfferId), ("start_time", Dates.GetAnalyticsTimestamp(task.StartTime)),
            ("end_time", Dates.GetAnalyticsTimestamp(task.EndTime)), ("segment_id", task.SegmentId),
            .. Describe(task, isEarly: name == COMPLETED_EARLY),
            ("multi_offer_item_section_id", data.ActiveOfferSectionId), ("multi_offer_number_of_items", data.TotalItemsCount),
            ("multi_offer_number_of_tasks", data.TotalMissionsCount), ("task_multi_offer_item_section_id", data.NextMissionSectionId),
            ("mission_reward", RewardsJson.ConvertToRewardsJson(FindRewards(task))),
        ]);
    }

    /// <param name="isEarly">The task was done before its section opened.</param>
    internal static (string Key, object? Value)[] Describe(TaskInOfferMission task, bool isEarly) =>
    [
        ("progress_mission_type", task.Type.ToString().ToLowerInvariant()), ("progress_mission_status", task.Score),
        ("progress_mission_goal", task.Goal), ("is_locked_progression", task.IsProgressLocked),
        ("progress_bar_mission_target_vc", (task.MissionDefinition as VcMissionDefinition)?.VcItem),
        ("progress_bar_mission_rarity", (task.MissionDefinition as CardMissionDefinition)?.Rarity),
        ("unlocked_progress_bar_mission", isEarly ? task.SectionId : null),
    ];

    /// <summary>Forgets tasks that no longer exist.</summary>
    public void Keep(IEnumerable<TaskInOfferMission> current)
    {
        reported.IntersectWith(current.Select(task => task.UniqId));
        host.Preferences.SetText(REPORTED_KEY, string.Join(REPORTED_KEYS_SEPARATOR, reported));
    }

    private Dictionary<string, long> FindRewards(TaskInOfferMission task) => catalog.ItemRewardsForAnalytics(
        catalog.GetValidPrize(task.PrizeBundle, task.BackupPrizeBundle), task.VcMultiplierId, player.GetLevel(), 1);
}
