/*
 * Holds defaults for typed events. The descriptive values are plain properties, while the id and
 * the time come from replaceable functions that run at each read. Two reads of EventId therefore
 * give two ids by default, and a reader that needs the same one twice must keep it.
 */
using Jorn.Threading;

namespace Jorn.Events.Processing;

/// <summary>The default values for the common fields of typed events.</summary>
public interface IEnrichmentContext
{
    string? DeviceName { get; set; }
    string? GameClientName { get; set; }
    string? GameClientVersion { get; set; }
    string? OsName { get; set; }
    string? OsVersion { get; set; }
    Func<long> TimestampProvider { get; set; }
    Func<string> EventIdProvider { get; set; }
    long Timestamp { get; }
    string EventId { get; }
}

public sealed class EnrichmentContext(string? deviceName = null, string? gameClientName = null, string? gameClientVersion = null,
    string? osName = null, string? osVersion = null, Func<long>? timestampProvider = null, Func<string>? eventIdProvider = null)
    : IEnrichmentContext
{
    public string? DeviceName { get; set; } = deviceName;
    public string? GameClientName { get; set; } = gameClientName;
    public string? GameClientVersion { get; set; } = gameClientVersion;
    public string? OsName { get; set; } = osName;
    public string? OsVersion { get; set; } = osVersion;

    /// <summary>Returns the Unix time in milliseconds.</summary>
    public Func<long> TimestampProvider { get; set; } = timestampProvider ?? DateTimeNowInMilliseconds;
    /// <summary>
    /// Only the constructor turns null into the default function. The setter stores what it gets,
    /// so it must be given a function.
    /// </summary>
    public Func<string> EventIdProvider { get; set; } = eventIdProvider ?? NewGuidAsString;

    public long Timestamp => TimestampProvider();
    public string EventId => EventIdProvider();

    /// <summary>
    /// PlatformTime.Provider is read at each call. One second after the Unix epoch gives 1000.
    /// </summary>
    private static long DateTimeNowInMilliseconds() => PlatformTime.Provider.GetUtcNow().ToUnixTimeMilliseconds();
    private static string NewGuidAsString() => Guid.NewGuid().ToString();
}
