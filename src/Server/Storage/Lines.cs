using System.Diagnostics.CodeAnalysis;

namespace Kestrane.Server;

/// <summary>A queue for each owner. Items are taken from the queues in turn, so an owner with many items doesn't hold up the others.</summary>
internal sealed class Lines<T>
{
    private readonly Dictionary<string, Queue<T>> byOwner = [];
    private readonly Queue<string> owners = [];

    public bool IsEmpty => owners.Count == 0;

    public void Add(string owner, T item)
    {
        if (!byOwner.TryGetValue(owner, out Queue<T>? line))
        {
            byOwner.Add(owner, line = []);
            owners.Enqueue(owner);
        }
        line.Enqueue(item);
    }

    public bool TryTake([MaybeNullWhen(false)] out T item)
    {
        item = default;
        if (!owners.TryDequeue(out string? owner))
            return false;

        Queue<T> line = byOwner[owner];
        item = line.Dequeue();
        if (line.Count > 0)
            owners.Enqueue(owner);
        else
            byOwner.Remove(owner);
        return true;
    }
}
