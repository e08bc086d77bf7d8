namespace Vantry;

/// <summary>Writes lines for a syslog collector (RFC 5424).</summary>
public sealed class SyslogFormatter(
    string uniqueId, string applicationName, ICategoryFormatter? categoryFormatter, bool doAsyncExceptionCleanup) : IFormatter
{
    public string Format(Entry entry) => FixedStringBuilderPool.Build(line => line
        .Append("<22>1 ").AppendTime(entry, "s").Append(' ').Append(uniqueId).Append(' ').Append(applicationName).Append(" - - - ")
        .Append(LogLevels.Levels[(int)entry.Level]).Append('|').Append(LogEnvironment.CurrentManagedThreadId).Append('|')
        .AppendContent(entry, categoryFormatter, doAsyncExceptionCleanup).Append('\n'));
}
