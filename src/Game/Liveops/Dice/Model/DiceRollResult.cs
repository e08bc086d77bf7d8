namespace Kestrane.Tolvik;

/// <summary>What a throw has brought.</summary>
/// <param name="Location">The tile on which it ends.</param>
/// <param name="Reward">What lies there, for a bet of 1.</param>
/// <param name="BoardCompleted">The golden board comes next.</param>
public sealed record DiceRollResult(int Steps, int Location, BundleSet? Reward, bool BoardCompleted);
