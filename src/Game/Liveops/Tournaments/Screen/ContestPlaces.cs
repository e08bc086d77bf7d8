using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Places of a contest in words.</summary>
internal static class ContestPlaces
{
    private static readonly string[] words = ["First place", "Second place", "Third place", "Fourth place", "Fifth place"];

    /// <summary>"First place", and "21st place" behind those that are written out.</summary>
    /// <param name="written">So many are.</param>
    public static string Describe(int rank, int written = 5) =>
        rank >= 1 && rank <= Math.Min(written, words.Length) ? words[rank - 1] : $"{GetOrdinal(rank)} place";

    internal static string GetOrdinal(int number) => number.ToString(CultureInfo.InvariantCulture) + (number % 100 is > 10 and < 20 ? "th" : (number % 10) switch
    {
        1 => "st",
        2 => "nd",
        3 => "rd",
        _ => "th",
    });
}
