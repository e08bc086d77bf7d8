namespace Kestrane.Ombrix;

/// <summary>A milestone on the board's bar.</summary>
/// <param name="MissionIndex">Counted from 0.</param>
/// <param name="Goal">The berries that it takes.</param>
public sealed record DiceMissionItemData(
    int MissionIndex, int Goal, DiceMilestoneState MilestoneState, IReadOnlyDictionary<string, object?> Prizes);
