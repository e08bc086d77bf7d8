using System.Collections.Concurrent;

namespace Kestrane.Engine;

internal sealed class HeadlessWork
{
    /// <summary>Requests to servers and the like: the clock stands still until they are done. Any thread may add one.</summary>
    public ConcurrentQueue<Task> Outside { get; } = [];

    /// <summary>Sends each request only after the last one was answered, so that every run is the same.</summary>
    public bool IsOrdered { get; set; }

    /// <summary>Background tasks started since the last click.</summary>
    public List<(Task Task, string Doing)> Forgotten { get; } = [];

    private Task last = Task.CompletedTask;

    /// <summary>Ends with the current frame.</summary>
    private TaskCompletionSource frame = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>The work begins after the frame, because an answer that came before it is awaited would be taken in another order.</summary>
    public Task<T> RunInOrder<T>(Func<Task<T>> work)
    {
        Task before = Task.WhenAll(last, frame.Task);
        Task<T> answer = Task.Run(async () =>
        {
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return await work();
        });
        last = answer;
        return answer;
    }

    public void BeginOrdered()
    {
        TaskCompletionSource ended = frame;
        frame = new(TaskCreationOptions.RunContinuationsAsynchronously);
        ended.SetResult();
    }
}
