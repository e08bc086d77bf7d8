namespace Kestrane.Server;

/// <summary>Something is broken on which everything else stands. The message says what, and in which file.</summary>
public sealed class BrokenContentException(string message, Exception? cause = null) : IOException(message, cause);
