using Jorn.Threading;

namespace Vantry;

public readonly struct Entry(LogLevel level, string tag, string message, long category, Exception? exception)
{
    public LogLevel Level { get; } = level;
    public string Tag { get; } = tag;
    public string Message { get; } = message;

    /// <summary>A bit for each category that the entry belongs to.</summary>
    public long Category { get; } = category;

    /// <summary>Local time.</summary>
    public DateTime TimeStamp { get; init; } = PlatformTime.LocalNow;
    public Exception? Exception { get; } = exception;
}
