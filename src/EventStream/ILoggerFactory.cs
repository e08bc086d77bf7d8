using Vantry;

namespace Jorn.Events;

public interface ILoggerFactory
{
    Logger GetLogger(string tag);
}

/// <summary>Adds a number to the names of loggers, so that the lines of several streams can be told apart.</summary>
public sealed class LoggerFactory : ILoggerFactory
{
    private static int instances;

    private readonly int number = instances++;
    private readonly Dictionary<string, int> counts = [];

    public Logger GetLogger(string tag)
    {
        int count = counts.GetValueOrDefault(tag);
        counts[tag] = count + 1;
        return LogManager.Default.GetLogger($"ces_{number}_{tag}_{count}");
    }
}
