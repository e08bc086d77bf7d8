using Jorn.Threading;

namespace Jorn.FileSystem;

/// <summary>
/// A file that another program has open. On Windows, virus scanners and the like open each new file for some tenths of a second, in which it can't be
/// renamed, replaced or deleted.
/// </summary>
public static class HeldFile
{
    private const int MOST_PAUSES = 40;
    private static readonly TimeSpan pause = TimeSpan.FromMilliseconds(50);

    /// <summary>The error codes by which Linux, macOS and Windows say that a file is in use.</summary>
    private static readonly int[] inUse = [11, 35, unchecked((int)0x80070020)];

    /// <summary>
    /// Takes the step at once, and if the file is held, again for two seconds. Writing the file is no part of the step, because what is written anew
    /// is held anew.
    /// </summary>
    public static Task WhenReleased(Action step) => Retries.Run(() =>
    {
        step();
        return Task.FromResult(true);
    }, (retry, failure) => retry < MOST_PAUSES && MayBeHeld(failure), _ => Task.Delay(pause, TimeProvider.System));

    public static bool IsInUse(IOException failure) => inUse.Contains(failure.HResult);

    /// <summary>Windows also says that the player has no right to replace the file.</summary>
    private static bool MayBeHeld(Exception failure) =>
        failure is IOException problem ? IsInUse(problem) : OperatingSystem.IsWindows() && failure is UnauthorizedAccessException;
}
