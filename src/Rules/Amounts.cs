namespace Kestrane.Rules;

/// <summary>64-bit sums and products that stop at the ends of the range instead of turning over.</summary>
public static class Amounts
{
    public static long Add(long a, long b) => Capped((Int128)a + b);

    public static long Times(long a, long b) => Capped((Int128)a * b);

    private static long Capped(Int128 value) => (long)Int128.Clamp(value, long.MinValue, long.MaxValue);
}
