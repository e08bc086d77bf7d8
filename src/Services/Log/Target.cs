namespace Vantry;

/// <summary>A destination for log entries.</summary>
public abstract class Target(IFormatter? formatter = null)
{
    /// <summary>The target's own formatter; null to use the configuration's.</summary>
    public IFormatter? Formatter { get; } = formatter;

    public virtual void Write(Entry entry, IFormatter formatter) => Write((Formatter ?? formatter).Format(entry));
    public abstract void Write(string content);
    public virtual void Flush() { }
}

/// <summary>A target with the lowest and the highest level that it writes.</summary>
public sealed class TargetConfig(LogLevel minLevel, LogLevel maxLevel, Target target)
{
    public LogLevel MinLevel { get; } = minLevel;
    public LogLevel MaxLevel { get; } = maxLevel;
    public Target Target { get; } = target;

    public bool SupportsLevel(LogLevel level) => MinLevel <= level && level <= MaxLevel;
}
