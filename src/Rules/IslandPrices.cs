namespace Kestrane.Rules;

public static class IslandPrices
{
    /// <summary>Returns the price of a repair: a part of the building's price, rounded down.</summary>
    public static long Repair(long price, decimal ratio) => (long)decimal.Floor(price * ratio);

    /// <summary>
    /// Returns the price less a discount (0.3 for 30 %). Game and server must both use 32-bit floats here, so that they charge the same
    /// amount.
    /// </summary>
    public static long Discounted(long price, float discount)
    {
        float amount = price;
        float saved = discount * amount;
        return (long)(amount - saved);
    }

    /// <summary>Returns the gems for finishing a building at once. Each started minute costs the full price of a minute.</summary>
    public static long FinishNow(int remainingSeconds, int minutePrice) =>
        (long)minutePrice * (int)MathF.Ceiling(remainingSeconds / 60f);
}
