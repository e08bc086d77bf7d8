using Microsoft.Extensions.Logging;

namespace Kestrane.Tarnhold;

/// <summary>Writes the errors of the game's own server into the game's log.</summary>
internal sealed class ServerLog(GameHost game) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string categoryName) => this;
    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;
    public bool IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Warning;

    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) =>
        game.Note($"Server: {formatter(state, exception)}{(exception == null ? "" : $"\n{exception}")}");

    public void Dispose()
    {
    }
}
