using System.Text.RegularExpressions;
using Jorn.Serialization;

namespace Jorn.Events.Storage;

/// <summary>Converts events to lines.</summary>
internal static partial class EventLines
{
    /// <summary>Converts an event to a line. All backslashes and escaped line breaks are removed, because the server expects none.</summary>
    public static string ToLine(this IDtoFormatter formatter, object? e) => Escapes.Replace(formatter.Serialize(e) ?? "", "");

    [GeneratedRegex(@"\\r|\\n|\\")]
    private static partial Regex Escapes { get; }
}
