namespace Kestrane.Ombrix;

/// <summary>A step of the rush: its island, and its prize.</summary>
/// <param name="IslandName">The island's name with its number.</param>
/// <param name="IsLocked">Earlier islands have to be finished first.</param>
/// <param name="IsComingSoon">The island doesn't exist in the game yet.</param>
public sealed record TierData(
    string IslandName, int StepNumber, bool IsCompleted, bool IsLocked, IReadOnlyDictionary<string, object?> Prizes, bool IsComingSoon);
