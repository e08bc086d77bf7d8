/*
 * Keeps what is logged in memory, where a test reads it through Lines. One object is the provider
 * and also the logger of every category, so all lines share one queue, which threads may fill at
 * the same time.
 */
using System.Collections.Concurrent;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server.Tests;

public sealed class RecordedLog : ILoggerProvider, ILogger
{
    private readonly ConcurrentQueue<string> lines = new();

    public IReadOnlyCollection<string> Lines => lines;

    public ILogger CreateLogger(string categoryName) => this;

    public bool IsEnabled(LogLevel logLevel) => true;

    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    /// <summary>
    /// The exception's full text follows the message, so a test can search for either.
    /// </summary>
    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) =>
        lines.Enqueue($"{formatter(state, exception)} {exception}");

    public void Dispose()
    {
    }
}
