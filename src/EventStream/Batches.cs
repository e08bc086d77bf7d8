using System.Globalization;

namespace Jorn.Events;

/// <summary>Events that are sent together.</summary>
public abstract class EventsBatchBase
{
    public required string UserId { get; init; }
    public DateTime DateTime { get; init; }

    /// <summary>Stays the same on every attempt, so that the server can recognise a retry.</summary>
    public Guid RequestId { get; init; }
}

/// <summary>A batch as it is stored: one event on each line.</summary>
public sealed class JsonLineEventsBatch : EventsBatchBase
{
    public required string Events { get; init; }

    /// <summary>Whether this was the only stored batch when it was read.</summary>
    public bool IsLast { get; init; }
}

public sealed class ListEventsBatch : EventsBatchBase
{
    public required IReadOnlyList<Event> Events { get; init; }
}

/// <summary>The data of a stored batch that are known without opening its file.</summary>
/// <param name="creationTimeUtc">The creation time in the format of file times.</param>
public sealed class BatchFileInfo(string path, long creationTimeUtc, Guid guid, long size)
{
    public string Path { get; } = path;
    public long CreationTimeUtc { get; } = creationTimeUtc;
    public Guid Guid { get; } = guid;

    /// <summary>In bytes.</summary>
    public long Size { get; } = size;
    public DateTime CreationDateTime => DateTime.FromFileTimeUtc(CreationTimeUtc);

    public override string ToString() => $"Path: {Path}, CreationTimeUtc: {CreationTimeUtc}, Guid: {Guid}, Size: {Size}";
}

public static class FormattersCommon
{
    public static string? TruncateString(string? s, int len) => s?.Length > len ? s[..len] : s;
}

public static class JsonLineEventsBatchFormatter
{
    public static string ToLogString(JsonLineEventsBatch? batch, int truncateLength) => batch is null
        ? "null"
        : string.Create(CultureInfo.InvariantCulture,
            $"UserId: {batch.UserId}, DateTime: {batch.DateTime}, RequestId: {batch.RequestId}, " +
            $"events: {FormattersCommon.TruncateString(batch.Events, truncateLength)}, isLast = {batch.IsLast}");
}
