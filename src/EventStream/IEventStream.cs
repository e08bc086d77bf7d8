namespace Jorn.Events;

public interface IEventStream
{
    void SendAsync(Event e);

    /// <summary>Pushes on what is queued.</summary>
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
