namespace Kestrane.Rules;

/// <summary>Tables by multipliers id and currency code that scale prizes by the player's level.</summary>
public sealed record VCMultipliersConfig
{
    /// <summary>Id, currency code, level ("-1" for every level without an entry of its own) to factor.</summary>
    public Dictionary<string, Dictionary<string, Dictionary<string, double>>> VCMultipliers { get; init; } = [];

    /// <summary>Id, currency code to rounding bands, in the order in which they are tried.</summary>
    public Dictionary<string, Dictionary<string, List<VCMultiplierRoundData>>> VCMultipliersRoundData { get; init; } = [];
}
