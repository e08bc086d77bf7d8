using Jorn.Threading;

namespace Jorn.Events.Storage;

/// <summary>
/// Others, such as virus scanners, hold a file for a moment now and then. It's worth a second and a third try.
/// </summary>
internal static class Tries
{
    private static readonly int[] PAUSES = [50, 250];

    /// <param name="onFailure">Told the number of each try that failed. The last failure is thrown as well.</param>
    public static Task<T> Run<T>(Func<Task<T>> access, Action<int, Exception> onFailure) => Retries.Run(access, (retry, failure) =>
    {
        onFailure(retry + 1, failure);
        return retry < PAUSES.Length;
    }, retry => PlatformTask.Delay(PAUSES[retry]));
}
