/*
 * Keeps an event's fields as dictionary entries and offers the common ones as properties as well,
 * so that a property and its key read and write the same entry. Fields without a property are
 * reachable by key alone. The field names are constants, shared by getter and setter, because a
 * differing key would split one field into two entries.
 */
#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Events;

/// <summary>A typed event that was read from a file, whose class isn't known.</summary>
public sealed class DynamicTypedEvent : Dictionary<string, object?>, ITypedEvent
{
    public const string EventTypeFieldName = "event_type";
    public const string DeviceNameFieldName = "device_name";
    public const string EventIdFieldName = "event_id";
    public const string GameClientNameFieldName = "game_client_name";
    public const string GameClientVersionFieldName = "game_client_version";
    public const string OsNameFieldName = "os_name";
    public const string OsVersionFieldName = "os_version";
    public const string TimestampClientFieldName = "timestamp_client";

    /// <summary>
    /// Reading adds no entry. Assigning null keeps the key with a null value, after which the
    /// getter returns null and no longer an empty text.
    /// </summary>
    public string? event_type { get => GetText(EventTypeFieldName); set => this[EventTypeFieldName] = value; }
    public string? device_name { get => GetText(DeviceNameFieldName); set => this[DeviceNameFieldName] = value; }
    public string? event_id { get => GetText(EventIdFieldName); set => this[EventIdFieldName] = value; }
    public string? game_client_name { get => GetText(GameClientNameFieldName); set => this[GameClientNameFieldName] = value; }
    public string? game_client_version { get => GetText(GameClientVersionFieldName); set => this[GameClientVersionFieldName] = value; }
    public string? os_name { get => GetText(OsNameFieldName); set => this[OsNameFieldName] = value; }
    public string? os_version { get => GetText(OsVersionFieldName); set => this[OsVersionFieldName] = value; }

    public long timestamp_client
    {
        // The cast unboxes a long and nothing else, so code that fills this entry by key must
        // store a long: a boxed 5 of type int would throw. A missing key gives 0.
        get => TryGetValue(TimestampClientFieldName, out object? value) ? (long)value! : 0;
        set => this[TimestampClientFieldName] = value;
    }

    /// <summary>Returns an empty text when the key is missing, and null when its value isn't a text.</summary>
    private string? GetText(string key) => TryGetValue(key, out object? value) ? value as string : "";
}
