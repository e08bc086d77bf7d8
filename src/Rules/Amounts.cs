namespace Kestrane.Rules;

/// <summary>Calculates with amounts: multiplies them without an overflow, and rounds them.</summary>
public static class Amounts
{
    public static long Times(long a, long b) => (long)Int128.Clamp((Int128)a * b, long.MinValue, long.MaxValue);

    /// <summary>Rounds an amount down so that it is easy to read. From a thousand on, it keeps at least the first three digits.</summary>
    public static long Round(long amount) => amount switch
    {
        >= 1_000_000_000 => amount - amount % 10_000_000,
        >= 1_000_000 => amount - amount % 10_000,
        >= 1_000 => amount - amount % 10,
        _ => amount
    };

    /// <summary>Rounds a prize to a multiple of <paramref name="roundValue"/>; 0 doesn't round it. Halves are rounded to the even multiple.</summary>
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
