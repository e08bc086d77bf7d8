namespace Kestrane.Tarnhold;

/// <summary>The game can't start, and the message says to players what is wrong.</summary>
internal sealed class StartRefusedException(string message, Exception cause) : Exception(message, cause);
