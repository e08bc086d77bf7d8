using Jorn.Threading;

namespace Jorn.Events.Storage;

/// <summary>Repeats an access to a file that has failed. Other programs, such as virus scanners, sometimes lock a file for a moment.</summary>
internal static class Tries
{
    private static readonly int[] pauses = [50, 250];

    /// <param name="onFailure">Called with the number of each failed try. If the last one fails, its exception is thrown as well.</param>
    public static Task<T> Run<T>(Func<Task<T>> access, Action<int, Exception> onFailure) => Retries.Run(access, (retry, failure) =>
    {
        onFailure(retry + 1, failure);
        return retry < pauses.Length;
    }, retry => PlatformTask.Delay(pauses[retry]));
}
