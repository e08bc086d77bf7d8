namespace Kestrane.Ombrix;

/// <summary>What waits at the end of a mission for a while, on top of its prize.</summary>
public sealed record ExtraRewardViewModel(
    IReadOnlyDictionary<string, object?> prizes, int secondsRemaining, int missionIndex, bool isClaimed);
