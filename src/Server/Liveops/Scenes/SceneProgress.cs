namespace Kestrane.Server;

/// <summary>How far the player is in the present run of an event with a scene.</summary>
/// <param name="Points">Points on the bar that brings the event's currency.</param>
/// <param name="Match">The id of the match in which the scene is played now.</param>
internal abstract record SceneProgress(int Points, string? Match);
