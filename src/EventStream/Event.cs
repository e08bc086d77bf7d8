namespace Jorn.Events;

/// <summary>
/// Something that happened. All copies share one map of fields. The name itself isn't stored; a field can carry it.
/// </summary>
public readonly struct Event
{
    /// <summary>Of several pairs with the same key, the last counts.</summary>
    public Event(string name, IEnumerable<KeyValuePair<string, object?>> fields)
        : this(name, (IDictionary<string, object?>)new Dictionary<string, object?>()) => With(fields);

    /// <summary>Keeps the map itself.</summary>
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

    /// <summary>For the log, with all fields.</summary>
    internal string ToDebugText() => $"{this} with data : {(Fields is null ? "NULL" : string.Join(",", Fields))}";
}
