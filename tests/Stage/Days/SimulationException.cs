namespace Kestrane.Stage;

/// <summary>With the day and the seed, and what was wrong.</summary>
public sealed class SimulationException(string message, Exception cause) : Exception(message, cause);
