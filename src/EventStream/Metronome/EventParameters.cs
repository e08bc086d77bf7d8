/*
 * Names the fields common to all reports, and lets a class replace the event name derived from its
 * type name. A report member that maps to one of these names makes EventParametersProvider throw,
 * except event_type, which is overwritten.
 */
namespace Jorn.Metronome;

public static class EventParameters
{
    public const string EventId = "event_id";
    public const string TimestampClient = "timestamp_client";
    public const string TimestampSync = "timestamp_sync";
    public const string DeviceName = "device_name";
    public const string OsName = "os_name";
    public const string OsVersion = "os_version";
    public const string GameClientName = "game_client_name";
    public const string GameClientVersion = "game_client_version";
    public const string EventType = "event_type";
}

/// <summary>Sets the event name of a type of reports.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class EventNameAttribute(string eventName) : Attribute
{
    public string EventName { get; } = eventName;
}
