namespace Kestrane.Rules;

/// <summary>64-bit products that stop at the ends of the range instead of turning over, and round amounts.</summary>
public static class Amounts
{
    public static long Times(long a, long b) => (long)Int128.Clamp((Int128)a * b, long.MinValue, long.MaxValue);

    /// <summary>An amount that reads well: from a thousand on three or more digits stay, and the rest is cut off.</summary>
    public static long Round(long amount) => amount switch
    {
        >= 1_000_000_000 => amount - amount % 10_000_000,
        >= 1_000_000 => amount - amount % 10_000,
        >= 1_000 => amount - amount % 10,
        _ => amount
    };

    /// <summary>Rounds to a multiple of the round value; 0 leaves the prize as it is. Halves go to the even multiple.</summary>
    public static double RoundOffToNearestRoundValueByRoundType(double prize, long roundValue, FLOAT_ROUNDING_TYPE roundTowards)
    {
        if (roundValue == 0 || prize % roundValue == 0)
            return prize;

        double multiples = prize / roundValue;
        return roundValue * roundTowards switch
        {
            FLOAT_ROUNDING_TYPE.UP => Math.Ceiling(multiples),
            FLOAT_ROUNDING_TYPE.DOWN => Math.Floor(multiples),
            FLOAT_ROUNDING_TYPE.CLOSEST => Math.Round(multiples, MidpointRounding.ToEven),
            _ => throw new ArgumentOutOfRangeException(nameof(roundTowards), roundTowards, null)
        };
    }
}
