namespace Jorn.Events;

/// <summary>Can change events on their way through the stream.</summary>
public interface IEventInterceptor
{
    Event Process(Event e);
}

/// <summary>A stream without stored files. Adds the catalogue's fields to each event, and passes it to a dispatcher.</summary>
public sealed class EventStream(
    IAmbientContext ambientContext, IEventDispatcher dispatcher, EventStreamSettings settings, EventsConfiguration configuration)
    : IEventStream
{
    public IEventInterceptor? BeforeEnrichInterceptor { get; set; }
    public IEventInterceptor? BeforeDispatchInterceptor { get; set; }

    /// <summary>Sends an event. Throws if the catalogue doesn't contain it, or has another value for one of its fields.</summary>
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
