using Jorn.Events;

namespace Jorn.Metronome;

/// <summary>Sends reports as events. Their members become fields, in addition to those that all events have.</summary>
public sealed class EventStreamMetronome(
    IEventStream eventStream, IGameInfoProvider gameInfoProvider, IDeviceInfoProvider deviceInfoProvider) : IMetronome
{
    private readonly EventParametersProvider oldProvider = new(gameInfoProvider, deviceInfoProvider);
    private readonly EventParametersProviderV2 newProvider = new(gameInfoProvider, deviceInfoProvider);

    /// <summary>Sends a report without waiting until it is stored. Throws if a member has the name of a common field.</summary>
    public void Publish(IMetronomeEvent e)
    {
        IEventParametersProvider provider = e is IMetronomeEventV2 ? newProvider : oldProvider;
        string name = provider.GetEventName(e);
        Dictionary<string, object?> fields = provider.GetEventParameters(e);
        fields[EventParameters.EventType] = name;
        eventStream.SendAsync(new Event(name, (IDictionary<string, object?>)fields));
    }
}
