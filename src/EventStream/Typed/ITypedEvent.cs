/*
 * Declares the fields that typed events share, and a base class that keeps them in ordinary
 * properties. DynamicTypedEvent implements the same interface over dictionary entries, so code
 * that takes an ITypedEvent can handle both.
 */
#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Events;

/// <summary>An event with its own class, and the fields that all of these have.</summary>
public interface ITypedEvent
{
    string? event_type { get; set; }
    string? device_name { get; set; }
    string? event_id { get; set; }
    string? game_client_name { get; set; }
    string? game_client_version { get; set; }
    string? os_name { get; set; }
    string? os_version { get; set; }
    long timestamp_client { get; set; }
}

public abstract class TypedEventBase : ITypedEvent
{
    /// <summary>
    /// Virtual, so that a subclass can supply a field's value itself. A text that was never set is
    /// null here, whereas DynamicTypedEvent returns an empty one for a missing key.
    /// </summary>
    public virtual string? event_type { get; set; }
    public virtual string? device_name { get; set; }
    public virtual string? event_id { get; set; }
    public virtual string? game_client_name { get; set; }
    public virtual string? game_client_version { get; set; }
    public virtual string? os_name { get; set; }
    public virtual string? os_version { get; set; }
    public virtual long timestamp_client { get; set; }
}
