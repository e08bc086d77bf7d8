namespace Kestrane.Server;

/// <summary>Thrown when the server can't start because of a broken content file. The message names the file and the error.</summary>
public sealed class BrokenContentException(string message, Exception? cause = null) : IOException(message, cause);
