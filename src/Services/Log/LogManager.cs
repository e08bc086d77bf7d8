using System.Globalization;
using Jorn.Threading;

namespace Vantry;

/// <summary>Creates loggers. Before a host calls <see cref="Init"/>, their entries are dropped.</summary>
public sealed class LogManager
{
    private static readonly LogManager NullLogManager = new(new LogConfig(new NullFormatter()) { IsEnabled = false });
    private static LogManager? initialized;

    private LogManager(LogConfig config) => Config = config;

    public static LogManager Default => initialized ?? NullLogManager;

    public LogConfig Config { get; }

    /// <summary>Sets the configuration. Must be called at the start, because loggers keep the configuration with which they were created.</summary>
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
