using Jorn.Threading;

namespace Jorn.Events.Storage;

/// <summary>
/// Others, such as virus scanners, hold a file for a moment now and then. It's worth a second and a third try.
/// </summary>
internal static class Tries
{
    private static readonly int[] PAUSES = [50, 250];

    /// <param name="onFailure">Told the number of each try that failed. The last failure is thrown as well.</param>
    public static async Task<T> Run<T>(Func<Task<T>> access, Action<int, Exception> onFailure)
    {
        for (int tries = 0; ; tries++)
        {
            try
            {
                return await access().ConfigureAwait(false);
            }
            catch (Exception failure)
            {
                onFailure(tries + 1, failure);
                if (tries == PAUSES.Length)
                    throw;
            }
            await PlatformTask.Delay(PAUSES[tries]).ConfigureAwait(false);
        }
    }
}
