namespace Jorn.Threading;

/// <summary>The loop for whatever is worth another attempt. Its callers say after which failures, how often, and when.</summary>
public static class Retries
{
    /// <param name="mayPass">
    /// Told of each failure, with the number of the retry that could follow, from 0. If it says no, the failure is thrown.
    /// </param>
    /// <param name="pause">Waits before the retry of that number.</param>
    /// <param name="isRefusal">For answers that are no better than a failure: whether a retry follows.</param>
    /// <param name="onSameThread">Makes all attempts where the first was made, for example on the game's thread.</param>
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
