using Jorn.Threading;

namespace Jorn.Events.Batching;

/// <summary>Work on pool threads that never runs twice at once: who asks for it meanwhile gets the running one.</summary>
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
