/*
 * Carries figures from one process to another as lines of text: Print writes them, and Get finds
 * them again in the output.
 */
using System.Globalization;

namespace Kestrane.Bench;

/// <summary>Reads the figures that a run has printed as <c>name=value</c>.</summary>
internal sealed class Figures(string output)
{
    public float Get(string name)
    {
        // The equals sign belongs to the search, so "allocated" doesn't find the line
        // "allocatedMostly=0".
        string? line = output.Split('\n').FirstOrDefault(line => line.StartsWith($"{name}=", StringComparison.Ordinal));
        return line is null
            ? throw new InvalidOperationException($"The run didn't measure '{name}'. It said:\n{output}")
            : float.Parse(line[(name.Length + 1)..], CultureInfo.InvariantCulture);
    }

    public static void Print(string name, double value) =>
        Console.WriteLine($"{name}={value.ToString("0.###", CultureInfo.InvariantCulture)}");
}
