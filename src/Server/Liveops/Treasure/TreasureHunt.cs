namespace Kestrane.Server;

/// <summary>How far somebody is in one run of an event with buried treasures.</summary>
/// <param name="Run">Whose it is.</param>
/// <param name="Points">On the bar that brings something to dig with.</param>
/// <param name="Phases">That are done.</param>
/// <param name="Ladder">The level, and what comes of the next place. What she has found there is hers when she leaves.</param>
/// <param name="Match">The present visit.</param>
/// <param name="IsAsked">The visit knows what comes next, so whoever asks again has looked.</param>
internal sealed record TreasureHunt(
    string Run, int Points, int Phases, Ladder Ladder, string? Match = null, bool IsAsked = false);
