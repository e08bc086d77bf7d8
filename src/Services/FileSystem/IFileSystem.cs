namespace Jorn.FileSystem;

/// <summary>
/// Accesses files. All failures are thrown as <see cref="FileSystemIOException"/>. Creating, deleting and moving happens before the call
/// returns, so these methods throw directly and not through their task.
/// </summary>
public interface IFileSystem
{
    Task<byte[]> ReadAllBytesAsync(string path, CancellationToken cancellation = default);
    byte[] ReadAllBytes(string path);
    bool FileExists(string path);

    /// <summary>Returns an empty list for a missing directory.</summary>
    IEnumerable<string> EnumerateEntries(string targetDirectory, FileSystemSearchOption option, string searchPattern);
    long FileSize(string path);
    bool DirectoryExists(string path);
    Task<IEnumerable<string>> ReadLinesAsync(string path, CancellationToken cancellation = default);
    IEnumerable<string> ReadLines(string path);
    Task CreateDirectoryAsync(string path, CancellationToken cancellation = default);

    /// <summary>Deletes a file. Does nothing if it doesn't exist.</summary>
    Task DeleteFileAsync(string path, CancellationToken cancellation = default);
    Task DeleteDirectoryAsync(string path, bool recursive, CancellationToken cancellation = default);
    Task MoveFileAsync(string sourceFileName, string destinationFileName, CancellationToken cancellation = default);
    Task WriteAllBytesAsync(string path, byte[] data, FileWriteMode mode, CancellationToken cancellation = default);
    Stream OpenStream(string path, FileWriteMode mode, FileAccess access, FileShare share);
    void Copy(string sourceFileName, string destinationFileName, bool overwrite);
}
