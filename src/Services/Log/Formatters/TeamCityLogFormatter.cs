using System.Globalization;
using Jorn.Threading;

namespace Vantry;

/// <summary>Writes service messages that TeamCity shows in a build's log.</summary>
public sealed class TeamCityLogFormatter(string? flowId, bool doAsyncExceptionCleanup) : IFormatter
{
    private static readonly Lock MultilineLock = new();

    private readonly string flowIdClause = TeamCityLogUtils.FlowIdClause(flowId);

    public string Format(Entry entry)
    {
        if (!entry.Message.Contains('\n'))
            return FormatLine(entry, entry.Message);

        lock (MultilineLock)
            return string.Concat(entry.Message.Split('\n').Select(line => FormatLine(entry, line) + '\n'));
    }

    public static string Escape(string? text) => TeamCityLogUtils.Escape(text);

    private string FormatLine(Entry entry, string message) => TeamCityLogUtils.TeamCityStatusMessage(message, FormatTime(entry.TimeStamp),
        EntryText.GetErrorText(entry, doAsyncExceptionCleanup), entry.Level switch
        {
            LogLevel.Warn => "WARNING",
            LogLevel.Error => "ERROR",
            LogLevel.Fatal => "FAILURE",
            _ => "NORMAL"
        }, flowIdClause);

    private static string FormatTime(DateTime time)
    {
        TimeSpan offset = PlatformTime.Provider.LocalTimeZone.GetUtcOffset(time);
        string sign = offset < TimeSpan.Zero ? "-" : "+";
        return string.Create(CultureInfo.InvariantCulture, $"{time:yyyy-MM-dd'T'HH:mm:ss.fff}{sign}{offset:hhmm}");
    }
}

public static class TeamCityLogUtils
{
    public static string TeamCityStatusMessage(
        string message, string timestamp, string errorDetails, string status, string flowIdClause = "") =>
        $"##teamcity[message text='{Escape(message)}' timestamp='{timestamp}' errorDetails='{Escape(errorDetails)}' " +
        $"status='{status}'{(flowIdClause.Length > 0 ? " " + flowIdClause : "")}]";

    public static string FlowIdClause(string? flowId) => string.IsNullOrEmpty(flowId) ? "" : $"flowId='{Escape(flowId)}'";

    public static string Escape(string? text) => (text ?? "").Replace("|", "||").Replace("'", "|'")
        .Replace("\n", "|n").Replace("\r", "|r").Replace("[", "|[").Replace("]", "|]");
}
