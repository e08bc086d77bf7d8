using Jorn.FileSystem;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>
/// A folder that only one running program uses. Usually it is "es0". A second program that runs at the same time gets "es1", and its
/// remaining events are later taken over by the next program that has "es0".
/// </summary>
internal sealed class OwnFolder : IDisposable
{
    private const int MAX_PROGRAMS = 32;

    private readonly Stream ownership;

    private OwnFolder(string path, Stream ownership)
    {
        Path = path;
        this.ownership = ownership;
    }

    public string Path { get; }

    public static async Task<OwnFolder> Take(IFileSystem fileSystem, string baseDir, Logger log)
    {
        await fileSystem.CreateDirectoryAsync(baseDir).ConfigureAwait(false);
        OwnFolder? own = null;
        for (int number = 0; own is null; number++)
            own = TryTake(fileSystem, GetPath(baseDir, number), isLastTry: number == MAX_PROGRAMS - 1);

        try
        {
            await fileSystem.CreateDirectoryAsync(own.Path).ConfigureAwait(false);
            if (own.Path == GetPath(baseDir, 0))
                await own.TakeOver(fileSystem, baseDir).ConfigureAwait(false);
        }
        catch (FileSystemIOException failure)
        {
            log.Error("What another program left can't be taken over. The next start tries it again.", failure);
        }
        return own;
    }

    public void Dispose() => ownership.Dispose();

    private static string GetPath(string baseDir, int number) => System.IO.Path.Combine(baseDir, $"es{number}");

    private static OwnFolder? TryTake(IFileSystem fileSystem, string path, bool isLastTry)
    {
        try
        {
            // The file stays open while the program runs. If the program is killed, the system closes it.
            return new OwnFolder(path, fileSystem.OpenStream(
                path + ".lock", FileWriteMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (FileSystemIOException) when (!isLastTry)
        {
            return null;
        }
    }

    private async Task TakeOver(IFileSystem fileSystem, string baseDir)
    {
        for (int number = 1; number < MAX_PROGRAMS; number++)
        {
            string path = GetPath(baseDir, number);
            if (!fileSystem.DirectoryExists(path))
                continue;

            using OwnFolder? left = TryTake(fileSystem, path, isLastTry: false);
            if (left is null)
                continue;

            foreach (string file in fileSystem.EnumerateFiles(path, recursive: true).ToArray())
                await MoveBatch(fileSystem, file).ConfigureAwait(false);
            await fileSystem.DeleteDirectoryAsync(path, recursive: true).ConfigureAwait(false);
        }
    }

    private async Task MoveBatch(IFileSystem fileSystem, string file)
    {
        string userFolder = System.IO.Path.Combine(Path, System.IO.Path.GetFileName(System.IO.Path.GetDirectoryName(file)!));
        string name = System.IO.Path.GetFileName(file);
        if (name.StartsWith("current", StringComparison.Ordinal))
            name = EventStorage.GetBatchName(Guid.NewGuid(), PlatformTime.UtcNow.ToFileTimeUtc());
        await fileSystem.CreateDirectoryAsync(userFolder).ConfigureAwait(false);
        await fileSystem.MoveFileAsync(file, System.IO.Path.Combine(userFolder, name)).ConfigureAwait(false);
    }
}
