/*
 * Holds the answer; its default value means not excluded, which SelfExclusionService relies on.
 */
namespace Kestrane.Tolvik;

public readonly record struct SelfExclusionState(bool IsBanned);
