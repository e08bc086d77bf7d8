namespace Kestrane.Rules;

/// <summary>The factors by which prizes are scaled with the player's level.</summary>
public sealed record VCMultipliersConfig
{
    /// <summary>The factors by id, currency code and level. The level "-1" stands for all that aren't listed.</summary>
    public Dictionary<string, Dictionary<string, Dictionary<string, double>>> VCMultipliers { get; init; } = [];

    /// <summary>The ranges for rounding, by id and currency code. The first range that contains the amount is used.</summary>
    public Dictionary<string, Dictionary<string, List<VCMultiplierRoundData>>> VCMultipliersRoundData { get; init; } = [];

    /// <summary>
    /// Returns these factors with those of a group of players. A group's table for a currency replaces the whole table, not only single levels.
    /// </summary>
    public VCMultipliersConfig With(VCMultipliersConfig group) => new()
    {
        VCMultipliers = Join(VCMultipliers, group.VCMultipliers),
        VCMultipliersRoundData = Join(VCMultipliersRoundData, group.VCMultipliersRoundData)
    };

    private static Dictionary<string, Dictionary<string, T>> Join<T>(
        Dictionary<string, Dictionary<string, T>> all, Dictionary<string, Dictionary<string, T>> group)
    {
        var joined = new Dictionary<string, Dictionary<string, T>>(all);
        foreach ((string id, Dictionary<string, T> byCurrency) in group)
        {
            joined[id] = new(all.GetValueOrDefault(id) ?? []);
            foreach ((string code, T table) in byCurrency)
                joined[id][code] = table;
        }
        return joined;
    }
}
