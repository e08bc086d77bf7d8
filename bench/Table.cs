using System.Globalization;

namespace Kestrane.Bench;

/// <summary>Prints the measured values beside their limits.</summary>
internal sealed class Table
{
    private readonly List<(string What, float Value, float? Limit, string Unit)> rows = [];

    public bool IsMet => rows.TrueForAll(IsWithinLimit);

    /// <param name="limit">The highest value that is allowed; null for a value without a limit.</param>
    public void Add(string what, float value, float? limit, string unit) => rows.Add((what, value, limit, unit));

    public void Print()
    {
        Console.WriteLine($"{Environment.ProcessorCount} cores{ReadLoad()}");
        int width = rows.Max(row => row.What.Length);
        foreach (var row in rows)
        {
            (string what, float value, float? limit, string unit) = row;
            string allowed = limit is { } most ? $"at most {most.ToString(CultureInfo.InvariantCulture)} {unit}" : "";
            string verdict = limit is null ? "" : IsWithinLimit(row) ? "ok" : "TOO MUCH";
            Console.WriteLine($"{what.PadRight(width)}  {value,8:0.0} {unit,-5}  {allowed,-16} {verdict}");
        }
    }

    private static bool IsWithinLimit((string What, float Value, float? Limit, string Unit) row) => !(row.Value > row.Limit);

    /// <summary>The machine's load, because other programs make everything slower. Not every system reports it.</summary>
    private static string ReadLoad()
    {
        const string LOAD = "/proc/loadavg";
        return File.Exists(LOAD) ? $", on average {File.ReadAllText(LOAD).Split(' ')[1]} programs at work in the last 5 minutes" : "";
    }
}
