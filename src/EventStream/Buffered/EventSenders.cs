using Vantry;

namespace Jorn.Events;

/// <summary>Sends a list of events, and calls the callback once with whether it succeeded.</summary>
public interface IEventSender
{
    void SendEvents(IReadOnlyList<Event> eventsToSend, Action<bool> callback);
}

public sealed class NullEventSender : IEventSender
{
    public void SendEvents(IReadOnlyList<Event> eventsToSend, Action<bool> callback) => callback(true);
}

/// <summary>Sends events by a function of the host.</summary>
public sealed class DelegateEventSender(Action<IReadOnlyList<Event>, Action<bool>> eventSendAction) : IEventSender
{
    public void SendEvents(IReadOnlyList<Event> eventsToSend, Action<bool> callback) => eventSendAction(eventsToSend, callback);
}

/// <summary>Keeps lists of events that couldn't be sent, and sends them before the next list.</summary>
public sealed class StoringEventSenderProxy(IEventSender eventSender) : IEventSender
{
    private readonly StoringSenderProxy<Event> proxy = new(eventSender.SendEvents, isTriedForEachCall: true);

    public int UnsentCount => proxy.UnsentCount;

    public void SendEvents(IReadOnlyList<Event> eventsToSend, Action<bool> callback) =>
        proxy.SendEvents(eventsToSend, callback);
}
