namespace Jorn.Events;

/// <summary>An event with a name and fields. All copies share one dictionary of fields. The name isn't stored unless a field contains it.</summary>
public readonly struct Event
{
    /// <summary>Copies the fields. If a key occurs several times, the last value is used.</summary>
    public Event(string name, IEnumerable<KeyValuePair<string, object?>> fields)
        : this(name, (IDictionary<string, object?>)new Dictionary<string, object?>()) => With(fields);

    /// <summary>Uses the dictionary itself, without copying it.</summary>
    public Event(string name, IDictionary<string, object?> fields)
    {
        Name = name;
        Fields = fields;
    }

    public string Name { get; }
    public IDictionary<string, object?> Fields { get; }

    public Event With(IEnumerable<KeyValuePair<string, object?>> pairs)
    {
        foreach ((string key, object? value) in pairs)
            Fields[key] = value;
        return this;
    }

    public Event With(string key, object? value)
    {
        Fields[key] = value;
        return this;
    }

    public override string ToString() => $"Event #{Name}";

    /// <summary>Returns a text for the log, with all fields.</summary>
    internal string ToDebugText() => $"{this} with data : {(Fields is null ? "NULL" : string.Join(",", Fields))}";
}
