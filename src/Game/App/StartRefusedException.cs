namespace Kestrane.Tarnhold;

/// <summary>The game can't start. The message is shown to the player.</summary>
internal sealed class StartRefusedException(string message, Exception cause) : Exception(message, cause);
