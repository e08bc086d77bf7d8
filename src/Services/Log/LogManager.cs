using System.Globalization;
using Jorn.Threading;

namespace Vantry;

/// <summary>Hands out loggers. Until a host calls <see cref="Init"/>, nothing they write is kept.</summary>
public sealed class LogManager
{
    private static readonly LogManager NullLogManager = new(new LogConfig(new NullFormatter()) { IsEnabled = false });
    private static LogManager? initialized;

    private LogManager(LogConfig config) => Config = config;

    public static LogManager Default => initialized ?? NullLogManager;

    public LogConfig Config { get; }

    /// <summary>Belongs to the start: loggers keep the configuration that they were made with.</summary>
    public static void Init(LogConfig config)
    {
        ArgumentNullException.ThrowIfNull(config);
        initialized = new LogManager(config);
        string now = PlatformTime.UtcNow.ToString("R", CultureInfo.InvariantCulture);
        Default.GetLogger("Vantry.LogManager").Info($">>> LogManager initialized successfully. UTC time: {now}");
    }

    public Logger GetLogger(string tag, LogConfig? config = null) => Create(tag, null, config);
    public Logger GetLogger(string tag, long defaultCategory, LogConfig? config = null) => Create(tag, defaultCategory, config);
    public void Flush() => Config.Flush();

    private Logger Create(string tag, long? defaultCategory, LogConfig? config)
    {
        ArgumentException.ThrowIfNullOrEmpty(tag);
        return new Logger(config ?? Config, tag, defaultCategory);
    }
}
