namespace Kestrane.Ombrix;

/// <summary>What happens so many seconds of the game after <see cref="EventsAfterDelay.FireWithDelays"/>.</summary>
public sealed record EventData(float Delay, Action EventAfterDelay);
