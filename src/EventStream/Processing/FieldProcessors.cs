/*
 * Prepares an event's fields for storing: one processor adds an id, one copies the name and one
 * applies a given function. None of them stops an event.
 */
namespace Jorn.Events.Processing;

/// <summary>Adds an id to events that have none.</summary>
public sealed class EventIdEventProcessor : QuietEventProcessor<Event>
{
    public const string EventIdFieldName = "event_id";

    public override EventProcessorResult<Event> Process(Event sourceEvent)
    {
        // A key that is present counts even if its value is null. The id is stored as a Guid, not
        // as text.
        if (!sourceEvent.Fields.ContainsKey(EventIdFieldName))
            sourceEvent.Fields.Add(EventIdFieldName, Guid.NewGuid());
        return Pass(sourceEvent);
    }
}

/// <summary>Copies the event's name into a field, because only fields are stored.</summary>
public sealed class EventNameEventProcessor : QuietEventProcessor<Event>
{
    private readonly string nameOfNameField;

    public EventNameEventProcessor(string nameOfNameField)
    {
        if (string.IsNullOrWhiteSpace(nameOfNameField))
            throw new ArgumentException("Value cannot be null or whitespace.", nameof(nameOfNameField));
        this.nameOfNameField = nameOfNameField;
    }

    public override EventProcessorResult<Event> Process(Event sourceEvent)
    {
        // TryAdd keeps a value that the sender already put under this key, even if it differs from
        // the name.
        sourceEvent.Fields.TryAdd(nameOfNameField, sourceEvent.Name);
        return Pass(sourceEvent);
    }
}

/// <summary>Processes events with a function of the host.</summary>
public sealed class FuncEventProcessor : QuietEventProcessor<Event>
{
    private readonly Func<Event, Event> func;

    public FuncEventProcessor(Func<Event, Event> func)
    {
        ArgumentNullException.ThrowIfNull(func);
        this.func = func;
    }

    /// <summary>
    /// The function's result replaces the event for later processors, so it must not be null.
    /// </summary>
    public override EventProcessorResult<Event> Process(Event sourceEvent) => Pass(func(sourceEvent));
}
