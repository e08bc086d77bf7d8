namespace Kestrane.Services.Tests;

/// <summary>A UI thread whose queued work runs only when the test says so.</summary>
internal sealed class QueuedContext : SynchronizationContext
{
    private readonly Queue<(SendOrPostCallback Callback, object? State)> queue = [];

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (queue)
            queue.Enqueue((d, state));
    }

    /// <summary>Runs everything that was posted and then the action, all on the "UI thread".</summary>
    public void RunAll(Action action)
    {
        SynchronizationContext? before = Current;
        SetSynchronizationContext(this);
        try
        {
            while (TryTake() is { } item)
                item.Callback(item.State);
            action();
        }
        finally
        {
            SetSynchronizationContext(before);
        }
    }

    private (SendOrPostCallback Callback, object? State)? TryTake()
    {
        lock (queue)
            return queue.TryDequeue(out var item) ? item : null;
    }
}
