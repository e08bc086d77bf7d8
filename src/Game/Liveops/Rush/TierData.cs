namespace Kestrane.Ombrix;

/// <summary>A step of the rush: the island that leads to it, and what it brings.</summary>
/// <param name="IsComingSoon">There is no such island yet.</param>
public sealed record TierData(int StepNumber, bool IsCompleted, IReadOnlyDictionary<string, object?> Prizes, bool IsComingSoon);
