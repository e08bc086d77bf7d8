namespace Jorn.Events;

/// <summary>The catalogue of all events that may be sent.</summary>
public sealed class EventsConfiguration(
    IReadOnlyDictionary<string, EventDefinition> allEvents, IReadOnlyDictionary<string, IFieldDefinition> ambientFieldDefinitions)
{
    public IReadOnlyDictionary<string, EventDefinition> AllEvents { get; } = allEvents;
    public IReadOnlyDictionary<string, IFieldDefinition> AmbientFieldDefinitions { get; } = ambientFieldDefinitions;

    internal EventDefinition Get(string eventName) => AllEvents.GetValueOrDefault(eventName) ??
        throw new ArgumentException($"Unknown event {eventName}");

    /// <summary>Returns the event with the fields of its definition and its own ones. Fields that are null are left out.</summary>
    /// <param name="replace">Called before a field of the event replaces one of the definition.</param>
    internal static Event Enrich(
        Event e, EventDefinition? definition, IAmbientContext context, Action<string, object?, object> replace)
    {
        Dictionary<string, object?> fields = new(e.Fields.Count + (definition?.Fields.Count ?? 0));
        definition?.AddFields(fields, context);
        foreach ((string key, object? value) in e.Fields)
        {
            if (value is null)
                continue;

            if (fields.TryGetValue(key, out object? known) && !value.Equals(known))
                replace(key, known, value);
            fields[key] = value;
        }
        return new Event(e.Name, (IDictionary<string, object?>)fields);
    }
}
