namespace Kestrane.Rules;

/// <summary>The factors by which prizes are scaled with the player's level.</summary>
public sealed record VCMultipliersConfig
{
    /// <summary>The factors by id, currency code and level. The level "-1" stands for all that aren't listed.</summary>
    public Dictionary<string, Dictionary<string, Dictionary<string, double>>> VCMultipliers { get; init; } = [];

    /// <summary>The ranges for rounding, by id and currency code. The first range that contains the amount is used.</summary>
    public Dictionary<string, Dictionary<string, List<VCMultiplierRoundData>>> VCMultipliersRoundData { get; init; } = [];
}
