using System.Diagnostics.CodeAnalysis;

namespace Kestrane.Server;

/// <summary>Things that wait to be taken, in a line for each owner. One is taken from each line in turn, so nobody has to wait for all of another's.</summary>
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
