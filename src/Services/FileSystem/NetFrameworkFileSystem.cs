namespace Jorn.FileSystem;

/// <summary>Accesses the device's files. A file that is being written is locked for others; a file can be read by several at once.</summary>
public sealed class NetFrameworkFileSystem(NetFrameworkFileSystemConfig config) : FileSystemBase
{
    public NetFrameworkFileSystem() : this(new NetFrameworkFileSystemConfig())
    {
    }

    public override Task<byte[]> ReadAllBytesAsync(string path, CancellationToken cancellation = default) => TryAsync(async () =>
    {
        await using FileStream file = OpenToRead(path);
        byte[] content = new byte[file.Length];
        await file.ReadExactlyAsync(content, cancellation).ConfigureAwait(false);
        return content;
    });

    public override Task WriteAllBytesAsync(string path, byte[] data, FileWriteMode mode, CancellationToken cancellation = default) =>
        TryAsync(async () =>
        {
            await using FileStream file = new(
                path, mode.ToFileMode(), FileAccess.Write, FileShare.None, config.BufferSize, FileOptions.Asynchronous);
            await file.WriteAsync(data, cancellation).ConfigureAwait(false);
            return true;
        });

    public override Task<IEnumerable<string>> ReadLinesAsync(string path, CancellationToken cancellation = default) => TryAsync(async () =>
    {
        List<string> lines = [];
        using StreamReader reader = new(OpenToRead(path));
        while (await reader.ReadLineAsync(CancellationToken.None).ConfigureAwait(false) is { } line)
        {
            cancellation.ThrowIfCancellationRequested();
            lines.Add(line);
        }
        return (IEnumerable<string>)lines;
    });

    public override Task CreateDirectoryAsync(string path, CancellationToken cancellation = default) =>
        Try(() => { Directory.CreateDirectory(path); });

    public override Task DeleteFileAsync(string path, CancellationToken cancellation = default) => Try(() =>
    {
        // Without this check, deleting would throw if the folder is missing.
        if (File.Exists(path))
            File.Delete(path);
    });

    public override Task DeleteDirectoryAsync(string path, bool recursive, CancellationToken cancellation = default) =>
        Try(() => Directory.Delete(path, recursive));

    public override Task MoveFileAsync(string sourceFileName, string destinationFileName, CancellationToken cancellation = default) =>
        Try(() => File.Move(sourceFileName, destinationFileName));

    public override Stream OpenStream(string path, FileWriteMode mode, FileAccess access, FileShare share) =>
        Try(() => new FileStream(path, mode.ToFileMode(), access, share, config.BufferSize, FileOptions.Asynchronous));

    private FileStream OpenToRead(string path) =>
        new(path, FileMode.Open, FileAccess.Read, FileShare.Read, config.BufferSize, FileOptions.Asynchronous);
}
