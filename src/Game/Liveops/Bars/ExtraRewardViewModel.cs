namespace Kestrane.Ombrix;

/// <summary>The extra prize at the end of a mission, which is available for a limited time.</summary>
public sealed record ExtraRewardViewModel(
    IReadOnlyDictionary<string, object?> prizes, int secondsRemaining, int missionIndex, bool isClaimed);
