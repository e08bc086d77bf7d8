using System.Collections.Concurrent;

namespace Kestrane.Engine;

/// <summary>What a headless game has to wait for.</summary>
internal sealed class HeadlessWork
{
    /// <summary>Answered from outside: the clock stands still until it is done. Any thread adds to it.</summary>
    public ConcurrentQueue<Task> Outside { get; } = [];

    /// <summary>Goes on by itself since the last click.</summary>
    public List<(Task Task, string Doing)> Forgotten { get; } = [];
}
