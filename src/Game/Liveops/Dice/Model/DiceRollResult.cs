namespace Kestrane.Tolvik;

/// <param name="Location">The tile on which the throw ends.</param>
/// <param name="Reward">The tile's prize, for a bet of 1.</param>
/// <param name="BoardCompleted">The golden board comes next.</param>
public sealed record DiceRollResult(int Steps, int Location, BundleSet? Reward, bool BoardCompleted);
