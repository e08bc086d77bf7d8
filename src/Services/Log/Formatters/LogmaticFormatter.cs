using System.Globalization;
using System.Text.Encodings.Web;

namespace Vantry;

/// <summary>Writes lines for a Logmatic collector: the API key, then the entry as JSON.</summary>
public sealed class LogmaticFormatter(string applicationName, string hostName, string apiKey) : IFormatter
{
    public string Format(Entry entry) =>
        $"{apiKey} {{{Member("message", entry.Message)},{Member("application", applicationName)},{Member("hostname", hostName)}," +
        $"{Member("level", entry.Level.ToString())},{Member("date", entry.TimeStamp.ToString(CultureInfo.CurrentCulture))}," +
        $"{Member("tag", entry.Tag)}}}\n";

    private static string Member(string name, string value) =>
        $"\"{name}\":\"{JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(value)}\"";
}
