namespace Kestrane.Server;

/// <summary>A player's progress in a run of an event with buried treasures.</summary>
/// <param name="Run">The run's id.</param>
/// <param name="Points">Points on the bar that brings the event's currency.</param>
/// <param name="Phases">Completed phases.</param>
/// <param name="Ladder">The level, and the content of the next place. Its finds are paid when the player leaves.</param>
/// <param name="Match">The id of the present visit.</param>
/// <param name="IsAsked">Whether the game knows the content of the next place. The next request then means that the player has looked there.</param>
internal sealed record TreasureHunt(
    string Run, int Points, int Phases, Ladder Ladder, string? Match = null, bool IsAsked = false);
