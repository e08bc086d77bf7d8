namespace Kestrane.Tolvik;

public sealed class TaskInOfferMission : ActionBasedMission
{
    public const string DYNAMIC_IMAGE_KEY = "mission_collectable_sprite";

    public TaskInOfferMission(
        TaskInOfferDto task, IMissionDefinition definition, MissionProgressDto progress, List<Dictionary<string, object?>> offerImages)
        : base(task, definition, progress)
    {
        (StartTime, EndTime, SegmentId) = (task.start_date, task.end_date, task.segment_id);
        (VcMultiplierId, OfferId, MultiOfferId) = (task.vc_multiplier_id, task.offer_id, task.multi_offer_id);
        (SectionId, IsProgressLocked) = (task.section_id, task.is_task_locked);
        DynamicImages = GetMissionDynamicImages(offerImages);
    }

    public DateTime StartTime { get; }
    public DateTime EndTime { get; }
    public string? SegmentId { get; }
    public string? VcMultiplierId { get; }
    public string? OfferId { get; }
    public string? MultiOfferId { get; }
    public int SectionId { get; }

    /// <summary>The player's actions don't count before the section is reached.</summary>
    public bool IsProgressLocked { get; }
    public bool StepReached { get; private set; }
    public List<Dictionary<string, object?>> DynamicImages { get; }

    /// <summary>Tells this task from the same task in an earlier run of the offer.</summary>
    public string UniqId => $"{MultiOfferId}_{OfferId}_{StartTime}_{EndTime}";

    /// <summary>Null when the record is no task, or its task type is unknown.</summary>
    internal static TaskInOfferMission? Create(ServerStoreItem record, ShopItem item, Action<string> report)
    {
        ServerCustomData rules = record.playfab_store_item.CustomData;
        if (!record.is_task || !Enum.TryParse(rules.task_type, out PlayerActionType type))
            return null;

        var task = new TaskInOfferDto
        {
            effort = rules.task_effort,
            rarity = rules.task_rarity,
            target_vc = rules.task_target_vc,
            prize_bundle = record.prize_bundle,
            backup_prize_bundle = record.backup_prize_bundle,
            mission_type = type,
            description = rules.task_desc,
            segment_id = item.SegmentID,
            multi_offer_id = record.multi_offer_id,
            offer_id = item.ID,
            vc_multiplier_id = record.vcmultipliers_id,
            section_id = record.section_id,
            is_task_locked = rules.is_task_locked,
            start_date = item.StartTime,
            end_date = item.EndTime,
        };
        IMissionDefinition definition = MissionDefinitionFactory.Create(task, report);
        task.id = $"{task.multi_offer_id}_{task.section_id}_{definition}";
        var progress = new MissionProgressDto { mission_id = task.id, score = record.task_progress?.score ?? 0, is_claimed = record.usages > 0 };
        return new TaskInOfferMission(task, definition, progress, item.DynamicImages);
    }

    public void MarkStepReached() => StepReached = true;

    private List<Dictionary<string, object?>> GetMissionDynamicImages(List<Dictionary<string, object?>> offerImages)
    {
        string? wanted = MissionDefinition is VcMissionDefinition currency ? currency.VcItem : Type.ToString();
        return offerImages.Find(image => string.Equals(image.GetValueOrDefault("id") as string, wanted, StringComparison.OrdinalIgnoreCase))
            is { } found ? [.. offerImages, new(found) { ["id"] = DYNAMIC_IMAGE_KEY }] : offerImages;
    }
}
