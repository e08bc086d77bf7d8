namespace Jorn.Threading;

/// <summary>Repeats work that has failed. The callers decide after which failures, how often, and after which delays.</summary>
public static class Retries
{
    /// <param name="mayPass">Called with each failure and the number of the next retry, from 0. If it returns false, the failure is thrown.</param>
    /// <param name="pause">Waits before the retry with this number.</param>
    /// <param name="isRefusal">Called with each result and the number of the next retry. If it returns true, the result counts as a failure
    /// and the work is repeated.</param>
    /// <param name="onSameThread">Whether all attempts run on the first one's thread, for example on the game's thread.</param>
    public static async Task<T> Run<T>(Func<Task<T>> attempt, Func<int, Exception, bool> mayPass, Func<int, Task> pause,
        Func<int, T, bool>? isRefusal = null, bool onSameThread = false)
    {
        for (int retry = 0; ; retry++)
        {
            try
            {
                T answer = await attempt().ConfigureAwait(onSameThread);
                if (isRefusal?.Invoke(retry, answer) != true)
                    return answer;
            }
            catch (Exception failure)
            {
                if (!mayPass(retry, failure))
                    throw;
            }

            await pause(retry).ConfigureAwait(onSameThread);
        }
    }
}
