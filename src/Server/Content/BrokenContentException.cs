namespace Kestrane.Server;

/// <summary>A file is broken without which the server can't run. The message names the file and the error.</summary>
public sealed class BrokenContentException(string message, Exception? cause = null) : IOException(message, cause);
