namespace Kestrane.Ombrix;

/// <summary>One goal of the board's bar.</summary>
/// <param name="MissionIndex">From 0 on.</param>
/// <param name="Goal">In berries.</param>
public sealed record DiceMissionItemData(
    int MissionIndex, int Goal, DiceMilestoneState MilestoneState, IReadOnlyDictionary<string, object?> Prizes);
