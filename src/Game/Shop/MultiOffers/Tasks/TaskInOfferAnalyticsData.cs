using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A task, and how far its offer is.</summary>
/// <param name="ActiveOfferSectionId">Counted from 1.</param>
/// <param name="NextMissionSectionId">So many tasks have had their turn.</param>
public readonly record struct TaskInOfferAnalyticsData(
    int ActiveOfferSectionId, int TotalItemsCount, int TotalMissionsCount, int NextMissionSectionId, TaskInOfferMission MissionItem);
