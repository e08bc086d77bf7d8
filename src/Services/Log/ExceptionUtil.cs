using System.Text.RegularExpressions;

namespace Vantry;

public static partial class ExceptionUtil
{
    /// <summary>Removes files, line numbers, native offsets and the frames of async methods' internals.</summary>
    public static string CleanStackTrace(string textWithStackTrace)
    {
        string text = WindowsNewLinePattern.Replace(textWithStackTrace, "");
        text = FileLineInfoPattern.Replace(text, "");
        text = MicrosoftFileLineInfoPattern.Replace(text, "");
        return AsyncPattern.Replace(text, "");
    }

    [GeneratedRegex(@"\r$", RegexOptions.Multiline | RegexOptions.CultureInvariant)]
    private static partial Regex WindowsNewLinePattern { get; }

    /// <summary>The pattern only matches in frames, because error messages may end in a number, too.</summary>
    [GeneratedRegex(@"(?<=^\s*at [^\n]*)(?:\s(?:<0x\w+(?: \+ 0x\w+)?>|\[0x\w+\])|(?:\s\d+)? in (?:<\w+(?:#\w+)?>:\d+\s*|[^\n]+:(?:line )?\d+\s*?)$)",
        RegexOptions.Multiline | RegexOptions.CultureInvariant)]
    private static partial Regex FileLineInfoPattern { get; }

    [GeneratedRegex(@"(?<=^\s*at [^\n]*) \+ 0x\w+$", RegexOptions.Multiline | RegexOptions.CultureInvariant)]
    private static partial Regex MicrosoftFileLineInfoPattern { get; }

    [GeneratedRegex(@"^ {2,3}at System\.Runtime\.(?:CompilerServices|ExceptionServices)\.[^\n]*(?:\n+|\z)",
        RegexOptions.Multiline | RegexOptions.CultureInvariant)]
    private static partial Regex AsyncPattern { get; }
}
