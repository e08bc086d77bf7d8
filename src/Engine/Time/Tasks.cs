namespace Kestrane.Engine;

public static class Tasks
{
    /// <summary>
    /// For a task that isn't awaited: a failure is logged with <paramref name="doing"/> ("Breaking the seed jar"), a cancellation is not.
    /// </summary>
    public static async void Forget(this Task task, string doing)
    {
        GameHost? host = GameHost.Current;
        host?.Watch(task, doing);
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
            // A cancellation was intended, so there is nothing to log.
        }
        catch (Exception error)
        {
            if (host != null)
                host.Report($"{doing} failed", error);
            else
                Terminal.Write($"{doing} failed: {error}");
        }
    }

    /// <summary>Waits until a task is over, however it ends: <c>await previous.WhenOver();</c></summary>
    public static ConfiguredTaskAwaitable WhenOver(this Task task) =>
        task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    /// <summary>
    /// Ends a task on the game's thread, so that what awaits it goes on in the next frame, and not in here. A combination of tasks still ends
    /// at once: with <see cref="TaskCreationOptions.RunContinuationsAsynchronously"/> it would take a detour over another thread.
    /// </summary>
    public static void EndForNextFrame(Action end)
    {
        SynchronizationContext? context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        try
        {
            end();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }
}
