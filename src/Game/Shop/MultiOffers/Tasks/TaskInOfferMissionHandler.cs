using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Counts what the player does for the sections of one offer that are earned.</summary>
public sealed class TaskInOfferMissionHandler : MissionController<TaskInOfferMission>
{
    private readonly TaskInOfferReports reports;
    private readonly List<TaskInOfferMission> missions;
    private readonly int totalOffersCount;

    private HashSet<int> activeSectionIds = [];

    /// <summary>Counted from 1, and as the offer counts them itself.</summary>
    private int firstActiveSectionId, currentSectionId;
    private bool isOfferActive;

    /// <param name="offer">All sections, by their places.</param>
    /// <param name="isOfferActive">The player can have them now.</param>
    public TaskInOfferMissionHandler(
        PlayerActionObserver actions, TaskInOfferReports reports, GameHost host, List<MultiOfferItem> offer, bool isOfferActive) : base(actions, host)
    {
        (this.reports, this.isOfferActive, totalOffersCount) = (reports, isOfferActive, offer.Count);
        missions = [.. offer.Select(item => item.TaskMission).OfType<TaskInOfferMission>()];
        RegisterMissions(missions);
        UpdateActiveSectionIds(offer);
        SendInitEvents();
        OnMissionCompleted += mission => reports.Send(
            mission.SectionId == currentSectionId ? TaskInOfferReports.COMPLETED : TaskInOfferReports.COMPLETED_EARLY, Describe(mission));
    }

    /// <summary>What the store has read anew is another thing than what is counted here.</summary>
    public bool CountsFor(List<MultiOfferItem> tasks) => tasks.Select(task => task.TaskMission).SequenceEqual(missions);

    public void UpdateOfferActive(bool isOfferActive)
    {
        if (this.isOfferActive == isOfferActive)
            return;

        this.isOfferActive = isOfferActive;
        SendInitEvents();
    }

    /// <summary>After each purchase: some tasks count only when their turn has come.</summary>
    public void UpdateActiveSectionIds(List<MultiOfferItem> offer)
    {
        activeSectionIds = OfferSections.GetActiveItemsSectionIds(offer);
        firstActiveSectionId = OfferSections.FirstActiveIndex(offer) + 1;
        currentSectionId = offer[firstActiveSectionId - 1].SectionId;
        foreach (TaskInOfferMission mission in missions.Where(mission => !mission.StepReached && activeSectionIds.Contains(mission.SectionId)))
        {
            mission.MarkStepReached();
            if (isOfferActive && mission.IsProgressLocked)
                reports.SendStart(Describe(mission));
        }
    }

    public void OnOfferItemClaimed(MultiOfferItem item)
    {
        if (item.TaskMission is not { IsClaimed: false } mission)
            return;

        mission.OnClaimed();
        reports.Send(TaskInOfferReports.COLLECTED, Describe(mission));
    }

    protected override bool MissionPassUpdateRules(TaskInOfferMission mission) => isOfferActive && (!mission.IsProgressLocked || mission.StepReached);

    private void SendInitEvents()
    {
        if (!isOfferActive)
            return;

        foreach (TaskInOfferMission mission in missions.Where(mission => !mission.IsClaimed && (mission.StepReached || !mission.IsProgressLocked)))
            reports.SendStart(Describe(mission));
    }

    private TaskInOfferAnalyticsData Describe(TaskInOfferMission mission) => new(
        firstActiveSectionId, totalOffersCount, missions.Count, Math.Min(missions.Count(known => known.StepReached), missions.Count), mission);
}
