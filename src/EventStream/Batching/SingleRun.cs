using Jorn.Threading;

namespace Jorn.Events.Batching;

/// <summary>Runs work on pool threads, never twice at once: callers during a run share its task.</summary>
/// <param name="isMoreLeft">Asked at each end, also after a failure; if so, it runs again.</param>
internal sealed class SingleRun<T>(Func<Task<T>> work, Func<bool>? isMoreLeft = null)
{
    private readonly Lock access = new();

    public Task<T> Current { get; private set; } = Task.FromResult(default(T)!);

    public Task<T> StartOrJoin()
    {
        if (!Current.IsCompleted)
            return Current;

        Task<T> started;
        lock (access)
        {
            if (!Current.IsCompleted)
                return Current;

            Current = started = PlatformTask.Run(work);
        }

        if (isMoreLeft is not null)
        {
            started.ContinueWithSafe(_ =>
            {
                if (isMoreLeft())
                    StartOrJoin();
            }, TaskContinuationOptions.ExecuteSynchronously);
        }
        return started;
    }
}
