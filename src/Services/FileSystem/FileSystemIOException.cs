namespace Jorn.FileSystem;

/// <summary>An operation on files has failed. The inner exception has the reason.</summary>
public class FileSystemIOException : Exception
{
    public FileSystemIOException() { }
    public FileSystemIOException(string message, Exception? innerException = null) : base(message, innerException) { }
}
