using System.Collections.Concurrent;

namespace Jorn.Events.Batching;

/// <summary>A queue of items for each user.</summary>
internal sealed class UserQueues<T>
{
    private readonly ConcurrentDictionary<string, ConcurrentQueue<T>> queues = [];

    public bool HasAny => queues.Any(queue => !queue.Value.IsEmpty);

    /// <summary>The users with items in their queues.</summary>
    public IEnumerable<string> Users => queues.Where(queue => !queue.Value.IsEmpty).Select(queue => queue.Key);

    public void Add(string userId, T item) => queues.GetOrAdd(userId, _ => []).Enqueue(item);

    /// <summary>Moves all items of the user into the list.</summary>
    public void Take(string userId, List<T> items)
    {
        if (!queues.TryGetValue(userId, out ConcurrentQueue<T>? queue))
            return;

        while (queue.TryDequeue(out T? item))
            items.Add(item);
    }
}
