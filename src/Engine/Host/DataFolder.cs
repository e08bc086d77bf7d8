namespace Kestrane.Engine;

/// <summary>The folder in which the game keeps its files, for one game at a time.</summary>
internal sealed class DataFolder : IDisposable
{
    /// <summary>How Linux, macOS and Windows say that a file is in use; any other error is another matter.</summary>
    private static readonly int[] inUse = [11, 35, unchecked((int)0x80070020)];

    private const UnixFileMode FILE_RIGHTS = UnixFileMode.UserRead | UnixFileMode.UserWrite, FOLDER_RIGHTS = FILE_RIGHTS | UnixFileMode.UserExecute;

    private readonly FileStream claim;

    public DataFolder(string path, TimeProvider time)
    {
        string claimPath = Path.Combine(path, "running.lock");
        Make(path, isOurs: !Directory.Exists(path) || File.Exists(claimPath));
        try
        {
            // Held by the system for as long as the process lives, so a crash leaves nothing behind that would be in the way.
            claim = new FileStream(claimPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (inUse.Contains(error.HResult))
        {
            throw new AlreadyRunningException(path, error);
        }

        Log = new LogFile(Path.Combine(path, "log.txt"), time);
    }

    public LogFile Log { get; }

    /// <summary>
    /// Opens the file anew, for its owner alone. In the data folder lies what the player logs in with, and other users of the computer
    /// could read it.
    /// </summary>
    public static FileStream Write(string file)
    {
        // One that is there would keep its rights.
        File.Delete(file);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, Share = FileShare.Read };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = FILE_RIGHTS;
        return new FileStream(file, options);
    }

    public void Dispose()
    {
        Log.Dispose();
        claim.Dispose();
    }

    /// <param name="isOurs">What somebody has made for other things too keeps its rights.</param>
    private static void Make(string path, bool isOurs)
    {
        if (OperatingSystem.IsWindows())
        {
            // There, what lies under a user's folder is that user's.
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
            // The folder is another user's, or its disk knows no rights. Whoever has chosen it can play there.
        }
    }
}
