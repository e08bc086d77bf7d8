using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantry;

/// <summary>Writes log entries with the tag of one part of the program. It takes hardly any time if no target writes them.</summary>
public sealed class Logger
{
    private readonly LogConfig config;
    private readonly long? defaultCategory;

    internal Logger(LogConfig config, string tag, long? defaultCategory)
    {
        this.config = config;
        Tag = tag;
        this.defaultCategory = defaultCategory;
    }

    public string Tag { get; }
    public long DefaultCategory => defaultCategory ?? 0;

    public bool IsTraceEnabled => IsEnabled(LogLevel.Trace);
    public bool IsDebugEnabled => IsEnabled(LogLevel.Debug);
    public bool IsInfoEnabled => IsEnabled(LogLevel.Info);
    public bool IsErrorEnabled => IsEnabled(LogLevel.Error);
    public bool IsFatalEnabled => IsEnabled(LogLevel.Fatal);

    public bool IsLevelEnabled(LogLevel level) => IsEnabled(level);
    public bool IsEnabled(LogLevel level) => config.IsLogEnabled(Tag, level, DefaultCategory);

    /// <summary>Writes a trace. The text is only formatted if a target writes traces.</summary>
    public void Trace([InterpolatedStringHandlerArgument("")] ref TraceText text)
    {
        if (text.IsWanted)
            Write(LogLevel.Trace, DefaultCategory, text.Read(), null);
    }

    public void Trace(string message, Exception? error = null) => Log(LogLevel.Trace, message, error);
    public void Trace(long category, string message, Exception? error = null) => Log(LogLevel.Trace, category, message, error);
    public void TraceFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Trace, DefaultCategory, format, arguments);
    public void TraceFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Trace, category, format, arguments);

    public void Debug(string message, Exception? error = null) => Log(LogLevel.Debug, message, error);
    public void Debug(long category, string message, Exception? error = null) => Log(LogLevel.Debug, category, message, error);
    public void DebugFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Debug, DefaultCategory, format, arguments);
    public void DebugFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Debug, category, format, arguments);

    public void Info(string message, Exception? error = null) => Log(LogLevel.Info, message, error);
    public void Info(long category, string message, Exception? error = null) => Log(LogLevel.Info, category, message, error);
    public void InfoFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Info, DefaultCategory, format, arguments);
    public void InfoFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Info, category, format, arguments);

    public void Warn(string message, Exception? error = null) => Log(LogLevel.Warn, message, error);
    public void Warn(long category, string message, Exception? error = null) => Log(LogLevel.Warn, category, message, error);
    public void WarnFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Warn, DefaultCategory, format, arguments);
    public void WarnFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Warn, category, format, arguments);

    public void Error(string message, Exception? error = null) => Log(LogLevel.Error, message, error);
    public void Error(long category, string message, Exception? error = null) => Log(LogLevel.Error, category, message, error);
    public void ErrorFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Error, DefaultCategory, format, arguments);
    public void ErrorFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Error, category, format, arguments);

    public void Fatal(string message, Exception? error = null) => Log(LogLevel.Fatal, message, error);
    public void Fatal(long category, string message, Exception? error = null) => Log(LogLevel.Fatal, category, message, error);
    public void FatalFormat(string format, params object?[] arguments) =>
        LogFormat(LogLevel.Fatal, DefaultCategory, format, arguments);
    public void FatalFormat(long category, string format, params object?[] arguments) =>
        LogFormat(LogLevel.Fatal, category, format, arguments);

    public void Log(LogLevel level, string message, Exception? error = null) => Log(level, DefaultCategory, message, error);

    public void Log(LogLevel level, long category, string message, Exception? error = null)
    {
        if (config.IsLogEnabled(Tag, level, category))
            Write(level, category, message, error);
    }

    private void LogFormat(LogLevel level, long category, string format, object?[] arguments)
    {
        if (config.IsLogEnabled(Tag, level, category))
            Write(level, category, string.Format(CultureInfo.InvariantCulture, format, arguments), null);
    }

    private void Write(LogLevel level, long category, string message, Exception? error)
    {
        Entry entry = new(level, Tag, message, category, error);
        foreach (TargetConfig target in config.TargetConfigs)
        {
            if (!target.SupportsLevel(level))
                continue;

            try
            {
                target.Target.Write(entry, config.Formatter);
            }
            catch (Exception)
            {
                // An entry that can't be written must not stop the program or the other targets.
            }
        }
    }
}
