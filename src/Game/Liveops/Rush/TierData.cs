namespace Kestrane.Ombrix;

/// <summary>A step of the rush: the island that leads to it, and what it brings.</summary>
/// <param name="IslandName">With its number.</param>
/// <param name="IsLocked">Others come first.</param>
/// <param name="IsComingSoon">There is no such island yet.</param>
public sealed record TierData(
    string IslandName, int StepNumber, bool IsCompleted, bool IsLocked, IReadOnlyDictionary<string, object?> Prizes, bool IsComingSoon);
