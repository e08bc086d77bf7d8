using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The names of ranks.</summary>
internal static class ContestPlaces
{
    private static readonly string[] words = ["First place", "Second place", "Third place", "Fourth place", "Fifth place"];

    /// <summary>Returns a text such as "First place", or "21st place" for ranks that aren't written out.</summary>
    /// <param name="written">The number of ranks that are written out.</param>
    public static string Describe(int rank, int written = 5) =>
        rank >= 1 && rank <= Math.Min(written, words.Length) ? words[rank - 1] : $"{GetOrdinal(rank)} place";

    internal static string GetOrdinal(int number) =>
        number.ToString(CultureInfo.InvariantCulture) + (number % 100 is > 10 and < 20 ? "th" : (number % 10) switch
        {
            1 => "st",
            2 => "nd",
            3 => "rd",
            _ => "th",
        });
}
