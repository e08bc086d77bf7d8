namespace Brumedo.Loyalty.Extensions;

/// <summary>The content of a cookie header: names with their values, in order. An entry without "=" has the value null.</summary>
public sealed class Cookie
{
    public static readonly Cookie Empty = new([]);

    private readonly ILookup<string, string?> values;

    private Cookie(IEnumerable<(string Name, string? Value)> pairs) =>
        values = pairs.ToLookup(pair => pair.Name, pair => pair.Value);

    private IEnumerable<(string Name, string? Value)> Pairs =>
        values.SelectMany(one => one.Select(value => (one.Key, value)));

    public static Cookie Parse(string? value)
    {
        const StringSplitOptions TRIMMED = StringSplitOptions.TrimEntries;
        string[] pieces = (value ?? "").Split(';', TRIMMED);
        return new Cookie(pieces.Select(piece => piece.Split('=', 2, TRIMMED))
            .Where(pair => pair[0].Length > 0)
            .Select(pair => (pair[0], pair.ElementAtOrDefault(1))));
    }

    public IReadOnlyList<string?> GetValues(string name) => [.. values[name]];
    public string? GetValue(string name) => values[name].FirstOrDefault();
    public bool Contains(string name) => values.Contains(name);
    public bool HasValue(string name) => values[name].Any(value => value is not null);

    /// <summary>Returns a copy with one more value.</summary>
    public Cookie With(string name, string? value) => new(Pairs.Append((name, value)));
    public Cookie Merge(Cookie other) => new(Pairs.Concat(other.Pairs));

    /// <summary>Returns the text of the header.</summary>
    public override string ToString() =>
        string.Join("; ", Pairs.Select(pair => pair.Value is null ? pair.Name : $"{pair.Name}={pair.Value}"));
}
