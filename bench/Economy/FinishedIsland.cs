namespace Kestrane.Bench.Economy;

/// <param name="Minutes">Played on this island.</param>
/// <param name="SinceStart">From the player's first minute in the game to the last one on this island.</param>
/// <param name="Day">From 1 on.</param>
internal sealed record FinishedIsland(int Level, int Turns, int Raids, double Minutes, TimeSpan SinceStart, int Day);
