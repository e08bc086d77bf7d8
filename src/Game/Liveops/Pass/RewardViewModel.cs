namespace Kestrane.Ombrix;

/// <summary>A prize on one side of a leaf, as the vine shows it.</summary>
/// <param name="Prizes">By currency code or kind.</param>
/// <param name="IsPremiumLocked">The prize is golden, and the player hasn't gone gold.</param>
public sealed record RewardViewModel(IReadOnlyDictionary<string, object?> Prizes, bool IsClaimed, bool IsLocked, bool IsPremiumLocked);
