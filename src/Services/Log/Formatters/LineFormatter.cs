namespace Vantry;

public enum LineEnding
{
    None,
    CR,
    LF,
    CRLF
}

/// <summary>Writes lines such as <c>09:05:07:042|INFO | 7|Tag|Message</c>.</summary>
public sealed class LineFormatter(ICategoryFormatter? categoryFormatter, bool doAsyncExceptionCleanup, LineEnding lineEnding)
    : IFormatter
{
    public string Format(Entry entry) => FixedStringBuilderPool.Build(line =>
    {
        line.AppendTime(entry, "HH:mm:ss:fff").Append('|').Append(LogLevels.Levels[(int)entry.Level]).Append('|');
        NumbersFormatter.AppendDigitsFast(line, LogEnvironment.CurrentManagedThreadId, 2, ' ');
        line.Append('|').AppendContent(entry, categoryFormatter, doAsyncExceptionCleanup).Append(lineEnding switch
        {
            LineEnding.CR => "\r",
            LineEnding.LF => "\n",
            LineEnding.CRLF => "\r\n",
            _ => ""
        });
    });
}
