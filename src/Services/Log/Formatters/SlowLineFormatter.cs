namespace Vantry;

/// <summary>Like <see cref="LineFormatter"/>, with the whole number of the thread and without an end of the line.</summary>
public sealed class SlowLineFormatter(ICategoryFormatter? categoryFormatter, bool doAsyncExceptionCleanup) : IFormatter
{
    public string Format(Entry entry) => FixedStringBuilderPool.Build(line => line
        .AppendTime(entry, "HH:mm:ss:fff").Append('|').Append(LogLevels.Levels[(int)entry.Level]).Append('|')
        .Append(LogEnvironment.CurrentManagedThreadId).Append('|')
        .AppendContent(entry, categoryFormatter, doAsyncExceptionCleanup));
}
