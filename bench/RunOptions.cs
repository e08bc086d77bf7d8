/*
 * Splits "name=value" arguments once into a dictionary, where texts and numbers are then looked up
 * by name.
 */
using System.Globalization;

namespace Kestrane.Bench;

internal sealed class RunOptions(IEnumerable<string> arguments)
{
    /// <summary>
    /// A bare word such as "board" becomes its own value, and a repeated name throws.
    /// </summary>
    private readonly Dictionary<string, string> values =
        arguments.Select(argument => argument.Split('=', 2)).ToDictionary(pair => pair[0], pair => pair[^1]);

    public string? GetText(string name) => values.GetValueOrDefault(name);
    public float GetNumber(string name, float fallback) =>
        values.TryGetValue(name, out string? text) ? float.Parse(text, CultureInfo.InvariantCulture) : fallback;
}
