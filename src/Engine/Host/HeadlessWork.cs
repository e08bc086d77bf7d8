using System.Collections.Concurrent;

namespace Kestrane.Engine;

/// <summary>What a headless game has to wait for.</summary>
internal sealed class HeadlessWork
{
    /// <summary>Answered from outside: the clock stands still until it is done. Any thread adds to it.</summary>
    public ConcurrentQueue<Task> Outside { get; } = [];

    /// <summary>Whoever is asked outside is asked after the last one has answered, so that each run is the same.</summary>
    public bool IsOrdered { get; set; }

    /// <summary>Goes on by itself since the last click.</summary>
    public List<(Task Task, string Doing)> Forgotten { get; } = [];

    private Task last = Task.CompletedTask;

    public Task<T> RunInOrder<T>(Func<Task<T>> work)
    {
        Task before = last;
        Task<T> answer = Task.Run(async () =>
        {
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return await work();
        });
        last = answer;
        return answer;
    }
}
