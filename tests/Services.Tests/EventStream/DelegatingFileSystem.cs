/*
 * Forwards its overridden operations to the device's real file system, so that a subclass can
 * override the one operation it wants to disturb and call the base method for the real effect.
 * FileSize is not forwarded here but inherited from FileSystemBase.
 */
using Jorn.FileSystem;

namespace Kestrane.Services.Tests;

/// <summary>The device's files, for tests that let single operations fail.</summary>
internal abstract class DelegatingFileSystem : FileSystemBase
{
    private readonly NetFrameworkFileSystem files = new();

    /// <summary>
    /// A subclass may pass a part of the data on, to leave a half-written file behind.
    /// </summary>
    public override Task WriteAllBytesAsync(string path, byte[] data, FileWriteMode mode, CancellationToken cancellation = default) =>
        files.WriteAllBytesAsync(path, data, mode, cancellation);

    public override Task<byte[]> ReadAllBytesAsync(string path, CancellationToken cancellation = default) =>
        files.ReadAllBytesAsync(path, cancellation);

    public override Task DeleteDirectoryAsync(string path, bool recursive, CancellationToken cancellation = default) =>
        files.DeleteDirectoryAsync(path, recursive, cancellation);

    public override Task DeleteFileAsync(string path, CancellationToken cancellation = default) =>
        files.DeleteFileAsync(path, cancellation);

    public override Task CreateDirectoryAsync(string path, CancellationToken cancellation = default) =>
        files.CreateDirectoryAsync(path, cancellation);

    public override Task MoveFileAsync(string sourceFileName, string destinationFileName, CancellationToken cancellation = default) =>
        files.MoveFileAsync(sourceFileName, destinationFileName, cancellation);

    public override Task<IEnumerable<string>> ReadLinesAsync(string path, CancellationToken cancellation = default) =>
        files.ReadLinesAsync(path, cancellation);

    /// <summary>
    /// The stream is the device's own: a subclass can refuse to open it, but later reads and writes
    /// don't come back through this class.
    /// </summary>
    public override Stream OpenStream(string path, FileWriteMode mode, FileAccess access, FileShare share) =>
        files.OpenStream(path, mode, access, share);
}
