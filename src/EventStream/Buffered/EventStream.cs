namespace Jorn.Events;

/// <summary>May change an event on its way.</summary>
public interface IEventInterceptor
{
    Event Process(Event e);
}

/// <summary>A stream without files: events of the catalogue get their fields and go on to a dispatcher.</summary>
public sealed class EventStream(
    IAmbientContext ambientContext, IEventDispatcher dispatcher, EventStreamSettings settings, EventsConfiguration configuration)
    : IEventStream
{
    public IEventInterceptor? BeforeEnrichInterceptor { get; set; }
    public IEventInterceptor? BeforeDispatchInterceptor { get; set; }

    /// <summary>Throws for events that the catalogue doesn't know, and for those that contradict it.</summary>
    public void SendAsync(Event e)
    {
        if (!IsEligible(e))
            return;

        e = BeforeEnrichInterceptor?.Process(e) ?? e;
        e = EventsConfiguration.Enrich(e, configuration.AllEvents[e.Name], ambientContext, (key, before, value) =>
            throw new InvalidOperationException($"Trying to replace '{key}': '{before}' -> '{value}'"));
        dispatcher.Dispatch(BeforeDispatchInterceptor?.Process(e) ?? e);
    }

    public void Flush() => dispatcher.Flush();

    private bool IsEligible(Event e) => settings.IsEnabled && configuration.Get(e.Name) is var definition &&
        (!settings.IsSamplingEnabled || definition.IsSentBy(ambientContext.UserSeed));
}

public sealed class NullEventStream : IEventStream
{
    public void SendAsync(Event e) { }
    public void Flush() { }
}
