using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed class TaskInOfferMissionHandler : MissionController<TaskInOfferMission>
{
    private readonly TaskInOfferReports reports;
    private readonly List<TaskInOfferMission> missions;
    private readonly int totalOffersCount;

    private HashSet<int> activeSectionIds = [];

    /// <summary>The first is counted from 1, the second is the offer's own section id.</summary>
    private int firstActiveSectionId, currentSectionId;
    private bool isOfferActive;

    /// <param name="offer">All sections, in order.</param>
    /// <param name="isOfferActive">The player can buy the sections now.</param>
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

    /// <summary>False after the store has loaded the tasks again, as the handler counts for the old objects.</summary>
    public bool CountsFor(List<MultiOfferItem> tasks) => tasks.Select(task => task.TaskMission).SequenceEqual(missions);

    public void UpdateOfferActive(bool isOfferActive)
    {
        if (this.isOfferActive == isOfferActive)
            return;

        this.isOfferActive = isOfferActive;
        SendInitEvents();
    }

    /// <summary>Updates the tasks after a purchase, as some count only when their section is reached.</summary>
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
