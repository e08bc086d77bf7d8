using System.Collections.Concurrent;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Keeps what a server logs, so that tests notice it: a login step that fails is logged and skipped, and the game goes on.</summary>
internal sealed class RecordedLog : ILoggerProvider, ILogger
{
    private readonly ConcurrentQueue<string> lines = new(), unseen = new();

    public IReadOnlyCollection<string> Lines => lines;

    /// <summary>Returns the lines that have come since the last call.</summary>
    public IEnumerable<string> TakeNew()
    {
        while (unseen.TryDequeue(out string? line))
            yield return line;
    }

    public ILogger CreateLogger(string categoryName) => this;

    public bool IsEnabled(LogLevel logLevel) => true;

    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter)
    {
        // The web server complains when the machine is busy.
        if (eventId.Name == "HeartbeatSlow")
            return;

        string line = $"{formatter(state, exception)} {exception}";
        lines.Enqueue(line);
        unseen.Enqueue(line);
    }

    public void Dispose()
    {
    }
}
