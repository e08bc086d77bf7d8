namespace Kestrane.Engine;

public static class Tasks
{
    /// <summary>
    /// For a task that nobody awaits: a failure is logged with what was being done ("Breaking the seed jar"),
    /// a cancellation is not.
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
            // Whoever cancelled it knows.
        }
        catch (Exception error)
        {
            if (host != null)
                host.Report($"{doing} failed", error);
            else
                Console.Error.WriteLine($"{doing} failed: {error}");
        }
    }

    /// <summary>To wait until a task is over, however it ends: <c>await previous.WhenOver();</c></summary>
    public static ConfiguredTaskAwaitable WhenOver(this Task task) =>
        task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
}
