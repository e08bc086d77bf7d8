using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A task and the state of its offer, for reports.</summary>
/// <param name="ActiveOfferSectionId">Counted from 1.</param>
/// <param name="NextMissionSectionId">The number of tasks whose sections have been reached.</param>
public readonly record struct TaskInOfferAnalyticsData(
    int ActiveOfferSectionId, int TotalItemsCount, int TotalMissionsCount, int NextMissionSectionId, TaskInOfferMission MissionItem);
