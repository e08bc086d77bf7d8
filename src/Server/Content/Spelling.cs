namespace Kestrane.Server;

/// <summary>Finds the name that was meant by a misspelt one.</summary>
internal static class Spelling
{
    private const int MOST_FAULTS = 2;

    /// <summary>Returns the nearest name; null if none is near. Short names have to be nearer.</summary>
    public static string? FindNear(string written, IEnumerable<string> known) => known
        .Select(name => (Name: name, Faults: CountFaults(Plain(written), Plain(name))))
        .Where(found => found.Faults <= Math.Min(MOST_FAULTS, Math.Min(written.Length, found.Name.Length) / 3))
        .OrderBy(found => found.Faults).ThenBy(found => found.Name, StringComparer.Ordinal).FirstOrDefault().Name;

    /// <summary>Says what was probably meant, to follow the message about a wrong name.</summary>
    public static string Suggest(string written, IEnumerable<string> known) => FindNear(written, known) is { } near ? $". Is it \"{near}\"?" : "";

    private static string Plain(string name) =>
        name.Replace("_", "", StringComparison.Ordinal).Replace(" ", "", StringComparison.Ordinal).ToLowerInvariant();

    /// <summary>Counts the letters that are missing, too many or wrong. Two letters in the wrong order are one fault.</summary>
    private static int CountFaults(string written, string meant)
    {
        var faults = new int[written.Length + 1, meant.Length + 1];
        for (int i = 0; i <= written.Length; i++)
        {
            for (int j = 0; j <= meant.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    faults[i, j] = i + j;
                    continue;
                }

                int least = Math.Min(
                    Math.Min(faults[i - 1, j], faults[i, j - 1]) + 1, faults[i - 1, j - 1] + (written[i - 1] == meant[j - 1] ? 0 : 1));
                if (i > 1 && j > 1 && written[i - 1] == meant[j - 2] && written[i - 2] == meant[j - 1])
                    least = Math.Min(least, faults[i - 2, j - 2] + 1);
                faults[i, j] = least;
            }
        }

        return faults[written.Length, meant.Length];
    }
}
