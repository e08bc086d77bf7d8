namespace Kestrane.Server;

/// <summary>How far the player is in the present run of an event with a scene.</summary>
/// <param name="Points">On the bar that brings the event's currency.</param>
/// <param name="Match">In which the scene is played now.</param>
internal abstract record SceneProgress(int Points, string? Match);
