/*
 * Rewrites the error messages of System.Text.Json with one pattern for each kind of message. Say
 * applies them in turn to the whole text, and NameOf puts the .NET type that a message names into
 * plain words. Text that no pattern matches stays as it was, so other messages pass through.
 */
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Says what is wrong with a file in the words of its author, and not in those of the library that reads it.</summary>
internal static partial class PlainWords
{
    public static string Say(string problem)
    {
        // "System.UInt32" also contains "Int", and a list of texts also contains "String", so the
        // order of the tests in NameOf decides. For a record, it looks up the last part of the
        // path, such as "b" in "a.b", among the record's properties.
        problem = WrongType().Replace(
            problem, found => $"\"{found.Groups["field"]}\" has to be {NameOf(found.Groups["type"].Value, found.Groups["field"].Value)}");
        // This message names no field, so NameOf has only the type to go by.
        problem = WrongValue().Replace(problem, found => $"There is a value that has to be {NameOf(found.Groups["type"].Value)}");
        problem = Missing().Replace(problem, found => $"There is no \"{JsonNamingPolicy.CamelCase.ConvertName(found.Groups["field"].Value)}\"");
        problem = Twice().Replace(problem, found => $"\"{found.Groups["field"]}\" is written twice");
        return Line().Replace(problem, found =>
            string.Create(CultureInfo.InvariantCulture, $"(line {int.Parse(found.Groups["line"].Value, CultureInfo.InvariantCulture) + 1})"));
    }

    /// <param name="field">The field that has the value. Where it belongs to a record, that can be given in place of the field's own type.</param>
    private static string NameOf(string type, string field = "") =>
        type.Contains("UInt", StringComparison.Ordinal) ? "a whole number, and not below 0"
        : type.Contains("Int", StringComparison.Ordinal) ? "a whole number"
        : type.Contains("Double", StringComparison.Ordinal) || type.Contains("Single", StringComparison.Ordinal)
            || type.Contains("Decimal", StringComparison.Ordinal) ? "a number"
        : type.Contains("Boolean", StringComparison.Ordinal) ? "true or false"
        : type.Contains("DateTime", StringComparison.Ordinal) ? "a date like \"2026-01-10T08:00:00Z\""
        : type.Contains("List", StringComparison.Ordinal) ? "a list"
        : type.Contains("String", StringComparison.Ordinal) ? "a text"
        : (typeof(Terms).Assembly.GetType(type) ?? typeof(PlayerActionType).Assembly.GetType(type)) is not { } own ? "written in another way"
        : own.IsEnum ? $"one of these: {string.Join(", ", Enum.GetNames(own))}"
        : own.GetProperty(field.Split('.')[^1], BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase) is { } property
            && property.PropertyType != own ? NameOf($"{property.PropertyType}")
        : "written in another way";

    /// <summary>
    /// The field is the path without its leading "$.". A wrong value at the root has only "$" as
    /// its path, which doesn't match here, so just its position is rewritten, by Line.
    /// </summary>
    [GeneratedRegex(
        @"The JSON value could not be converted to (?<type>\S+)\. Path: \$\.?(?<field>.+?) \| LineNumber: \d+ \| BytePositionInLine: \d+\.")]
    private static partial Regex WrongType();

    [GeneratedRegex(@"An element of type '\w+' cannot be converted to a '(?<type>[\w.]+)'\.")]
    private static partial Regex WrongValue();

    /// <summary>
    /// Takes the first missing property, and swallows the others up to the full stop.
    /// </summary>
    [GeneratedRegex(@"JSON deserialization for type '\S+' was missing required properties including: '(?<field>\w+)'[^.]*\.")]
    private static partial Regex Missing();

    [GeneratedRegex(@"Duplicate property '(?<field>\w+)' encountered during deserialization\.")]
    private static partial Regex Twice();

    /// <summary>
    /// The path is optional, since errors in the syntax can come without one.
    /// </summary>
    [GeneratedRegex(@"(Path: \S+ \| )?LineNumber: (?<line>\d+) \| BytePositionInLine: \d+\.")]
    private static partial Regex Line();
}
