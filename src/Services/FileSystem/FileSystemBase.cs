using System.Runtime.CompilerServices;

namespace Jorn.FileSystem;

/// <summary>Implements the synchronous operations, on the device's own files.</summary>
public abstract class FileSystemBase : IFileSystem
{
    public byte[] ReadAllBytes(string path) => Try(() => File.ReadAllBytes(path));
    public bool FileExists(string path) => File.Exists(path);
    public long FileSize(string path) => Try(() => new FileInfo(path).Length);
    public bool DirectoryExists(string path) => Directory.Exists(path);
    public IEnumerable<string> ReadLines(string path) => Try(() => File.ReadLines(path));

    public void Copy(string sourceFileName, string destinationFileName, bool overwrite) =>
        Try(() => File.Copy(sourceFileName, destinationFileName, overwrite));

    public IEnumerable<string> EnumerateEntries(string targetDirectory, FileSystemSearchOption option, string searchPattern) => Try(() =>
    {
        if (!Directory.Exists(targetDirectory))
            return [];

        // The search pattern alone decides, so hidden files are included.
        EnumerationOptions all = new()
        {
            RecurseSubdirectories = option.HasFlag(FileSystemSearchOption.Recursive),
            MatchType = MatchType.Simple,
            AttributesToSkip = FileAttributes.None,
            IgnoreInaccessible = false
        };
        return (option & FileSystemSearchOption.IncludeAll) switch
        {
            FileSystemSearchOption.IncludeAll => Directory.GetFileSystemEntries(targetDirectory, searchPattern, all),
            FileSystemSearchOption.IncludeFiles => Directory.GetFiles(targetDirectory, searchPattern, all),
            FileSystemSearchOption.IncludeDirectories => Directory.GetDirectories(targetDirectory, searchPattern, all),
            _ => []
        };
    });

    public abstract Task WriteAllBytesAsync(string path, byte[] data, FileWriteMode mode, CancellationToken cancellation = default);
    public abstract Task<byte[]> ReadAllBytesAsync(string path, CancellationToken cancellation = default);
    public abstract Task DeleteDirectoryAsync(string path, bool recursive, CancellationToken cancellation = default);
    public abstract Task DeleteFileAsync(string path, CancellationToken cancellation = default);
    public abstract Task CreateDirectoryAsync(string path, CancellationToken cancellation = default);
    public abstract Task MoveFileAsync(string sourceFileName, string destinationFileName, CancellationToken cancellation = default);
    public abstract Task<IEnumerable<string>> ReadLinesAsync(string path, CancellationToken cancellation = default);
    public abstract Stream OpenStream(string path, FileWriteMode mode, FileAccess access, FileShare share);

    protected static T Try<T>(Func<T> access, [CallerMemberName] string operation = "")
    {
        try
        {
            return access();
        }
        catch (Exception error)
        {
            throw NewError(operation, error);
        }
    }

    protected static Task Try(Action access, [CallerMemberName] string operation = "") => Try(() =>
    {
        access();
        return Task.CompletedTask;
    }, operation);

    protected static async Task<T> TryAsync<T>(Func<Task<T>> access, [CallerMemberName] string operation = "")
    {
        try
        {
            return await access().ConfigureAwait(false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            throw NewError(operation, error);
        }
    }

    private static FileSystemIOException NewError(string operation, Exception error) => new($"{operation} error", error);
}
