namespace Vantry;

public enum LogLevel
{
    Trace,
    Debug,
    Info,
    Warn,
    Error,
    Fatal
}

public static class LogLevels
{
    /// <summary>The names of the levels, padded to the same width.</summary>
    public static readonly string[] Levels = ["TRACE", "DEBUG", "INFO ", "WARN ", "ERROR", "FATAL"];

    public static int Count => Levels.Length;
}
