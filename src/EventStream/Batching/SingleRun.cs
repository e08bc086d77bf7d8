using Jorn.Threading;

namespace Jorn.Events.Batching;

/// <summary>Runs work on pool threads, once at a time. Callers during a run get its task.</summary>
/// <param name="isMoreLeft">Asked after each run, also after a failed one. If true, the work runs again.</param>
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
