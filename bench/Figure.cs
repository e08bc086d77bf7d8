/*
 * Holds a finished row of the result table and prints a list of such rows in aligned columns.
 */
namespace Kestrane.Bench;

/// <summary>One measured figure beside what it may be at most.</summary>
internal sealed record Figure(string Name, string Measured, string Limit, bool IsKept)
{
    public static void Print(IReadOnlyList<Figure> figures)
    {
        // Both columns are as wide as their longest entry. Max throws on an empty list.
        int name = figures.Max(figure => figure.Name.Length), measured = figures.Max(figure => figure.Measured.Length);
        foreach (Figure figure in figures)
            Console.WriteLine($"{figure.Name.PadRight(name)}  {figure.Measured.PadRight(measured)}  at most {figure.Limit}  {(figure.IsKept ? "ok" : "TOO MUCH")}");
    }
}
