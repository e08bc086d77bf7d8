using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Formats all numbers on the screen.</summary>
public static class Conversion
{
    private static readonly (NumberFormat Unit, double Below, string Pattern)[] units =
    [
        (NumberFormat.Thousand, 1e6, "0,.##K"),
        (NumberFormat.Million, 1e9, "0,,.##M"),
        (NumberFormat.Billion, 1e12, "0,,,.##B"),
        (NumberFormat.Trillion, 1e15, "0,,,,.##T"),
        (NumberFormat.Quadrillion, 1e18, "0,,,,,.##Qa"),
        (NumberFormat.Quintillion, double.PositiveInfinity, "0,,,,,,.##Qi"),
    ];

    /// <summary>Numbers with up to the given digits are written in full, longer ones like 1.23K. The format is the largest unit to use.</summary>
    public static string FormatNumber(double num, NumberFormat format = NumberFormat.Billion, int maxDigitsAmount = 3)
    {
        if (format <= NumberFormat.NoFormatting || GetDigitsAmount(num) <= maxDigitsAmount)
            return num.ToString("N0", CultureInfo.InvariantCulture);

        foreach ((NumberFormat unit, double below, string pattern) in units)
        {
            if (format == unit || Math.Abs(num) < below)
                return num.ToString(pattern, CultureInfo.InvariantCulture);
        }
        return num.ToString("N0", CultureInfo.InvariantCulture);
    }

    /// <summary>Compares with a tolerance, as values that are counted up in small steps rarely end on the exact number.</summary>
    public static bool AreEqual(double a, double b) => Math.Abs(a - b) < 0.01;

    /// <summary>The amount on an offer's counter: the first of its balances, or else its own amount.</summary>
    public static long? GetCounterAmount(IReadOnlyDictionary<string, object?> iapItem) =>
        iapItem.GetValueOrDefault("vc_balance") is IReadOnlyDictionary<string, long> { Count: > 0 } balance
            ? balance.Values.First()
            : iapItem.GetValueOrDefault("counterAmount") as long?;

    private static int GetDigitsAmount(double number)
    {
        int digits = 1;
        for (double limit = 10d; number >= limit && digits < 19; limit *= 10d)
            digits++;
        return digits;
    }
}
