using System.Globalization;

namespace Kestrane.Rules;

/// <summary>Scales the currencies of prizes with the player's level. Without multipliers for the id, amounts stay as they are.</summary>
public static class PrizeScaling
{
    /// <summary>The key of the factor for all levels that aren't listed.</summary>
    public const string EVERY_OTHER_LEVEL = "-1";

    /// <summary>Returns the factor of each currency that the id scales at this level.</summary>
    /// <exception cref="KeyNotFoundException">A currency has no factor for this level, nor for "-1".</exception>
    public static Dictionary<string, double> Factors(VCMultipliersConfig config, string? id, int level)
    {
        var factors = new Dictionary<string, double>();
        if (id is null || !config.VCMultipliers.TryGetValue(id, out var byCode))
            return factors;

        string levelKey = level.ToString(CultureInfo.InvariantCulture);
        foreach ((string code, Dictionary<string, double> byLevel) in byCode)
            factors[code] = byLevel.TryGetValue(levelKey, out double own) ? own : byLevel[EVERY_OTHER_LEVEL];

        return factors;
    }

    /// <summary>Returns the factor of prices in coins at this level.</summary>
    public static long PriceFactor(VCMultipliersConfig config, string id, int level) =>
        PriceFactor(Factors(config, id, level).GetValueOrDefault(Currencies.COINS, 1d));

    /// <summary>Returns what counts of a factor of prices: no fraction, and nothing that makes goods free.</summary>
    public static long PriceFactor(double written) => Math.Max(1L, (long)written);

    /// <summary>Returns the value to whose multiples an amount is rounded up; 0 for none.</summary>
    public static long RoundValue(VCMultipliersConfig config, string? id, string code, double amount)
    {
        if (id is null || !config.VCMultipliersRoundData.TryGetValue(id, out var byCode) || !byCode.TryGetValue(code, out var bands))
            return 0;

        return bands.Find(band => band.Min <= amount && (band.Max < 0 || amount <= band.Max))?.Round ?? 0;
    }

    /// <summary>Multiplies the amount by the level's factor, and rounds it up to the round value. Without one, it is cut to a whole number.</summary>
    public static long Scale(VCMultipliersConfig config, string? id, int level, string code, long amount)
    {
        double prize = Factors(config, id, level).TryGetValue(code, out double factor) ? factor * amount : amount;

        long round = RoundValue(config, id, code, prize);
        return (long)Amounts.RoundOffToNearestRoundValueByRoundType(prize, round, FLOAT_ROUNDING_TYPE.UP);
    }
}
