namespace Kestrane.Tolvik;

/// <summary>Fills five columns with prizes so that exactly the player's prizes win. Use a new instance for each layout.</summary>
/// <param name="gridBarTypes">Prizes that can fill the other cells.</param>
/// <param name="singleMatchType">The prize that wins with a single cell.</param>
/// <param name="availableTeasersTypes">Prizes that can appear without winning.</param>
/// <param name="prizeTypeMap">The number of cells for each prize. Prizes are removed once they are placed.</param>
public sealed class Grid(
    IReadOnlyList<string> gridBarTypes, string? singleMatchType, IReadOnlyList<string>? availableTeasersTypes,
    Dictionary<string, int>? prizeTypeMap, Random luck)
{
    private const int COLUMNS = 5;

    /// <summary>Returns each column from the top down.</summary>
    /// <param name="matString">The template. If empty, any suitable one is used.</param>
    public Dictionary<int, Queue<string>> GetMatrix(string matString)
    {
        MatrixMeta meta = GridMatrix.GetMatrixMeta(prizeTypeMap, singleMatchType, availableTeasersTypes, matString, luck);
        return PopulateMatrix(meta.MatDataString, CreatePopulationMap(meta));
    }

    private Dictionary<char, string> CreatePopulationMap(MatrixMeta meta)
    {
        Dictionary<char, string> types = [];
        if (singleMatchType != null)
            types.Add(meta.SingleMatch, singleMatchType);
        if (prizeTypeMap != null)
            PopulateMapWithBars(types, meta.Bars, prizeTypeMap);

        List<char> letters = [.. meta.MatDataString.Distinct().Where(letter => !types.ContainsKey(letter))];
        if (availableTeasersTypes is { Count: > 0 } && string.IsNullOrEmpty(singleMatchType) && meta.NoMatchPlaceholders.Length > 0)
            letters.Remove(letters.First(meta.NoMatchPlaceholders.Contains));

        string[] fillers = [.. gridBarTypes.Where(type => !types.ContainsValue(type))];
        foreach ((char letter, string type) in letters.Zip(fillers))
            types.Add(letter, type);
        return types;
    }

    private static void PopulateMapWithBars(Dictionary<char, string> types, string bars, Dictionary<string, int> prizes)
    {
        foreach (string bar in bars.Split(':', StringSplitOptions.RemoveEmptyEntries))
        {
            string prize = prizes.First(entry => entry.Value == bar[1] - '0').Key;
            prizes.Remove(prize);
            types.Add(bar[0], prize);
        }
    }

    private Dictionary<int, Queue<string>> PopulateMatrix(string letters, Dictionary<char, string> types)
    {
        Dictionary<int, Queue<string>> columns = Enumerable.Range(0, COLUMNS).ToDictionary(column => column, _ => new Queue<string>());
        for (int i = 0; i < letters.Length; i++)
        {
            // A single letter doesn't make a row.
            if (i % COLUMNS == 0 && i == letters.Length - 1)
                break;

            columns[i % COLUMNS].Enqueue(
                types.TryGetValue(letters[i], out string? type) ? type
                : availableTeasersTypes is { Count: > 0 } teasers ? teasers[luck.Next(teasers.Count)]
                : throw new KeyNotFoundException($"No prize fits the template's letter {letters[i]}"));
        }
        return columns;
    }
}
