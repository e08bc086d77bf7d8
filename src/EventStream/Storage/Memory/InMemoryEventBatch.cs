using System.Text;

namespace Jorn.Events.Storage;

internal sealed class InMemoryEventBatch(DateTime creationTime, int sizeInBytes)
{
    private readonly StringBuilder events = new();

    public DateTime CreationTimeUtc { get; } = creationTime;
    public Guid BatchId { get; } = Guid.NewGuid();

    /// <summary>The size in bytes, including line ends.</summary>
    public int EventsSize { get; private set; }

    /// <summary>Adds a line. Returns false if it doesn't fit.</summary>
    public bool TryAdd(string text)
    {
        int size = Encoding.UTF8.GetByteCount(text);
        if (size + EventsSize > sizeInBytes)
            return false;

        events.Append(text).Append('\n');
        EventsSize += size + 1;
        return true;
    }

    public string GetEvents() => events.ToString();
}
