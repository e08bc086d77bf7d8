namespace Kestrane.Stage;

/// <summary>Thrown when a simulated player fails. The message contains the day, the seed and the error.</summary>
public sealed class SimulationException(string message, Exception cause) : Exception(message, cause);
