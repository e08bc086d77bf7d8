namespace Kestrane.Ombrix;

/// <summary>An action that runs this many seconds of game time after <see cref="EventsAfterDelay.FireWithDelays"/>.</summary>
public sealed record EventData(float Delay, Action EventAfterDelay);
