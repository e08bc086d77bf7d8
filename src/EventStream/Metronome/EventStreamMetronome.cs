using Jorn.Events;

namespace Jorn.Metronome;

/// <summary>Makes an event of each report: its members become fields, beside what all events tell.</summary>
public sealed class EventStreamMetronome(
    IEventStream eventStream, IGameInfoProvider gameInfoProvider, IDeviceInfoProvider deviceInfoProvider) : IMetronome
{
    private readonly EventParametersProvider oldProvider = new(gameInfoProvider, deviceInfoProvider);
    private readonly EventParametersProviderV2 newProvider = new(gameInfoProvider, deviceInfoProvider);

    /// <summary>Doesn't wait until the event is stored. Fails when a member has the name of a common field.</summary>
    public void Publish(IMetronomeEvent e)
    {
        IEventParametersProvider provider = e is IMetronomeEventV2 ? newProvider : oldProvider;
        string name = provider.GetEventName(e);
        Dictionary<string, object?> fields = provider.GetEventParameters(e);
        fields[EventParameters.EventType] = name;
        eventStream.SendAsync(new Event(name, (IDictionary<string, object?>)fields));
    }
}
