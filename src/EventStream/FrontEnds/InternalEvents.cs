/*
 * Defines the reports on a deleted batch, an oversized event and a broken batch. Each constructor
 * sets event_type from the class's constant. JornEventStreamBase writes the same fields into
 * dictionaries for events without classes, so a field changed here must be changed there too.
 */
#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Events;

/// <summary>Events that a typed stream sends about itself.</summary>
public sealed class BatchEvictionEvent : TypedEventBase
{
    /// <summary>
    /// OnBatchEviction also searches stored lines for this text to recognise such reports.
    /// </summary>
    public const string EventType = "events_batch_eviction";

    public readonly string fileName;
    public readonly long size;
    /// <summary>
    /// Reports bypass the processors, so each instance makes its own id.
    /// </summary>
    public readonly string event_uid = Guid.NewGuid().ToString();

    public BatchEvictionEvent(string fileName, long size)
    {
        event_type = EventType;
        this.fileName = fileName;
        this.size = size;
    }
}

public sealed class EventSizeOverLimitEvent : TypedEventBase
{
    /// <summary>
    /// Must stay a constant, because IsSizeReport uses it as a pattern.
    /// </summary>
    public const string EventType = "event_size_over_limit";

    public readonly int size;
    public readonly int limit;
    /// <summary>
    /// The caller shortens the text; the constructor stores it as it comes.
    /// </summary>
    public readonly string first64;
    public readonly string event_uid = Guid.NewGuid().ToString();

    public EventSizeOverLimitEvent(int size, int limit, string first64)
    {
        event_type = EventType;
        this.size = size;
        this.limit = limit;
        this.first64 = first64;
    }
}

public sealed class BrokenBatchEvent : TypedEventBase
{
    public const string EventType = "broken_batch";

    public readonly string batch;
    public readonly string reason;
    public readonly string event_uid = Guid.NewGuid().ToString();

    public BrokenBatchEvent(string batch, string reason)
    {
        event_type = EventType;
        this.batch = batch;
        this.reason = reason;
    }
}
