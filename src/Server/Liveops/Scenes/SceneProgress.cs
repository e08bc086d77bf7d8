namespace Kestrane.Server;

/// <summary>A player's progress in the present run of an event with a scene.</summary>
/// <param name="Points">Points on the bar that brings the event's currency.</param>
/// <param name="Match">The id of the scene's present match.</param>
internal abstract record SceneProgress(int Points, string? Match);
