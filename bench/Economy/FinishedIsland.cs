namespace Kestrane.Bench.Economy;

/// <param name="Energy">The energy used on this island.</param>
/// <param name="Minutes">The time played on this island.</param>
/// <param name="SinceStart">The time from the player's first minute in the game to the last one on this island.</param>
/// <param name="Day">The day on which the island was finished, from 1 on.</param>
internal sealed record FinishedIsland(int Level, long Energy, int Turns, double Minutes, TimeSpan SinceStart, int Day);
