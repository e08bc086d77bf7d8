namespace Kestrane.Tolvik;

/// <summary>The templates of a <see cref="Grid"/>, by the prizes that win in them.</summary>
public static class GridMatrix
{
    private const string RESOURCE = "MatrixConfigurations";
    private const int DATA = 0, SINGLE = 5, PLACEHOLDERS = 6, BARS = 8;

    /// <summary>
    /// The templates by their shape: the numbers of cells, such as "43" for four cells of one prize and three of another, then whether a
    /// single cell wins, and whether some cells only tease: "43_1_0".
    /// </summary>
    public static Dictionary<string, List<string>> MatrixData { get; private set; } = [];

    public static async Task LoadConfigurations()
    {
        using var resource = new StreamReader(typeof(GridMatrix).Assembly.GetManifestResourceStream(RESOURCE)!);
        MatrixData = Json.Read<Dictionary<string, List<string>>>(await resource.ReadToEndAsync())!;
    }

    /// <param name="prizeTypeMap">The number of cells for each prize.</param>
    /// <param name="noMatchType">The prize that can appear without winning.</param>
    /// <param name="matrixString">The template. If empty, any suitable one is used.</param>
    public static MatrixMeta GetMatrixMeta(
        IReadOnlyDictionary<string, int>? prizeTypeMap, string? singleMatchType, IReadOnlyList<string>? noMatchType, string matrixString,
        Random luck)
    {
        if (matrixString.Length == 0)
        {
            string shape = GetMatrixTypeString(prizeTypeMap?.Values ?? [], singleMatchType != null, noMatchType is { Count: > 0 });
            List<string> fitting = MatrixData[shape];
            matrixString = fitting[luck.Next(fitting.Count)];
        }

        GameHost.Current?.Note($"Matrix string config: {matrixString}");
        string[] fields = matrixString.Split('|');
        return new MatrixMeta(fields[DATA], fields[SINGLE].FirstOrDefault('0'), fields[PLACEHOLDERS], fields[BARS]);
    }

    private static string GetMatrixTypeString(IEnumerable<int> counts, bool hasSingleMatch, bool hasNoMatch)
    {
        int[] sorted = [.. counts.OrderDescending()];
        string shape = sorted.Length switch
        {
            0 => "0",
            1 => $"{sorted[0]}",
            2 => $"{sorted[0]}{sorted[1]}",
            _ => $"{sorted[0]}{sorted[0]}{sorted[0]}",
        };
        return sorted.Length > 3 ? "" : $"{shape}_{(hasSingleMatch ? 1 : 0)}_{(hasNoMatch ? 1 : 0)}";
    }
}
