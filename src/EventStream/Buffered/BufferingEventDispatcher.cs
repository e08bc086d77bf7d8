using Vantry;

namespace Jorn.Events;

public interface IEventDispatcher
{
    /// <summary>Raised with the events that couldn't be sent.</summary>
    event Action<Event[]>? SendFailed;

    void Dispatch(Event e);
    void Flush();
}

/// <summary>Collects events and sends them together: when there are enough, or some time after the first one.</summary>
public sealed class BufferingEventDispatcher : IEventDispatcher, IDisposable
{
    private readonly BufferingDispatcher<Event> dispatcher;

    public BufferingEventDispatcher(IEventSender sender)
    {
        dispatcher = new BufferingDispatcher<Event>(sender.SendEvents);
        dispatcher.SendFailed += events => SendFailed?.Invoke([.. events]);
    }

    public event Action<Event[]>? SendFailed;

    public TimeSpan FlushDelay { get => dispatcher.FlushDelay; set => dispatcher.FlushDelay = value; }
    public int MaxQueueSize { get => dispatcher.MaxQueueSize; set => dispatcher.MaxQueueSize = value; }

    public void Dispatch(Event e) => dispatcher.Dispatch(e);
    public void Flush() => dispatcher.Flush();
    public void Dispose() => dispatcher.Dispose();
}
