using System.Text.RegularExpressions;
using Jorn.Serialization;

namespace Jorn.Events.Storage;

/// <summary>Converts events to lines.</summary>
internal static partial class EventLines
{
    /// <summary>The server relies on this: a line holds neither escaped line breaks nor any other backslash.</summary>
    public static string ToLine(this IDtoFormatter formatter, object? e) => Escapes.Replace(formatter.Serialize(e) ?? "", "");

    [GeneratedRegex(@"\\r|\\n|\\")]
    private static partial Regex Escapes { get; }
}
