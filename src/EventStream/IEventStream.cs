/*
 * Lets callers queue events and flush them; the extension queues before flushing, so its event is
 * included.
 */
namespace Jorn.Events;

public interface IEventStream
{
    void SendAsync(Event e);

    /// <summary>Sends all events that are queued.</summary>
    void Flush();
}

public static class EventStreamExtensions
{
    public static void SendImmediatelyAsync(this IEventStream stream, Event e)
    {
        stream.SendAsync(e);
        stream.Flush();
    }
}
