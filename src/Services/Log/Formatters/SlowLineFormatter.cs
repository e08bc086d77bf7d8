namespace Vantry;

/// <summary>Writes lines like <see cref="LineFormatter"/>, but with all digits of the thread's number and without a line end.</summary>
public sealed class SlowLineFormatter(ICategoryFormatter? categoryFormatter, bool doAsyncExceptionCleanup) : IFormatter
{
    public string Format(Entry entry) => FixedStringBuilderPool.Build(line => line
        .AppendTime(entry, "HH:mm:ss:fff").Append('|').Append(LogLevels.Levels[(int)entry.Level]).Append('|')
        .Append(LogEnvironment.CurrentManagedThreadId).Append('|')
        .AppendContent(entry, categoryFormatter, doAsyncExceptionCleanup));
}
