using Jorn.FileSystem;

namespace Kestrane.Engine;

/// <summary>The folder in which the game keeps its files, for one game at a time.</summary>
internal sealed class DataFolder : IDisposable
{
    private const UnixFileMode FOLDER_RIGHTS = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private readonly FileStream claim;

    public DataFolder(string path, TimeProvider time)
    {
        string claimPath = Path.Combine(path, "running.lock");
        Make(path, isOurs: !Directory.Exists(path) || File.Exists(claimPath));
        try
        {
            // The system releases the lock when the process ends, so a crash leaves no stale one behind.
            claim = new FileStream(claimPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (HeldFile.IsInUse(error))
        {
            throw new AlreadyRunningException(path, error);
        }

        Log = new LogFile(Path.Combine(path, "log.txt"), time);
    }

    public LogFile Log { get; }

    public void Dispose()
    {
        Log.Dispose();
        claim.Dispose();
    }

    /// <param name="isOurs">Whether the folder is the game's own. A folder with other uses keeps its permissions.</param>
    private static void Make(string path, bool isOurs)
    {
        if (OperatingSystem.IsWindows())
        {
            // On Windows, folders below a user's own are private already.
            Directory.CreateDirectory(path);
            return;
        }

        Directory.CreateDirectory(path, FOLDER_RIGHTS);
        try
        {
            if (isOurs && File.GetUnixFileMode(path) != FOLDER_RIGHTS)
                File.SetUnixFileMode(path, FOLDER_RIGHTS);
        }
        catch (UnauthorizedAccessException)
        {
            // The folder belongs to another user, or its file system has no permissions. The game can still run there.
        }
    }
}
