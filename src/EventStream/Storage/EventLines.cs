using System.Text.RegularExpressions;
using Jorn.Serialization;

namespace Jorn.Events.Storage;

/// <summary>Converts events to lines.</summary>
internal static partial class EventLines
{
    /// <summary>What the server counts on: neither escaped line breaks nor any other backslash is in it.</summary>
    public static string ToLine(this IDtoFormatter formatter, object? e) => Escapes.Replace(formatter.Serialize(e) ?? "", "");

    [GeneratedRegex(@"\\r|\\n|\\")]
    private static partial Regex Escapes { get; }
}
