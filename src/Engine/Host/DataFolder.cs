namespace Kestrane.Engine;

/// <summary>The folder in which the game keeps its files, for one game at a time.</summary>
internal sealed class DataFolder : IDisposable
{
    /// <summary>How Linux, macOS and Windows say that a file is in use; any other error is another matter.</summary>
    private static readonly int[] inUse = [11, 35, unchecked((int)0x80070020)];

    private readonly FileStream claim;

    public DataFolder(string path, TimeProvider time)
    {
        Directory.CreateDirectory(path);
        string claimPath = Path.Combine(path, "running.lock");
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

    public void Dispose()
    {
        Log.Dispose();
        claim.Dispose();
    }
}
