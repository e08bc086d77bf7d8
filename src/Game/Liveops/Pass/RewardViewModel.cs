namespace Kestrane.Ombrix;

/// <summary>One prize beside the vine, as it is shown.</summary>
/// <param name="Prizes">By currency code or kind.</param>
/// <param name="IsPremiumLocked">It is for those who have gone gold.</param>
public sealed record RewardViewModel(IReadOnlyDictionary<string, object?> Prizes, bool IsClaimed, bool IsLocked, bool IsPremiumLocked);
