namespace Jorn.FileSystem;

/// <summary>An operation on files failed; why is inside.</summary>
public class FileSystemIOException : Exception
{
    public FileSystemIOException() { }
    public FileSystemIOException(string message, Exception? innerException = null) : base(message, innerException) { }
}
