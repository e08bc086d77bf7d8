namespace Kestrane.Rules;

public static class IslandPrices
{
    /// <summary>A part of the building's price, rounded down.</summary>
    public static long Repair(long price, decimal ratio) => (long)decimal.Floor(price * ratio);

    /// <summary>The price less a discount (0.3 for 30 %). Game and server count in 32-bit floats, so that both charge the same coin.</summary>
    public static long Discounted(long price, float discount)
    {
        float amount = price;
        float saved = discount * amount;
        return (long)(amount - saved);
    }

    /// <summary>Gems for finishing a building at once: each minute begun costs the minute's price.</summary>
    public static long FinishNow(int remainingSeconds, int minutePrice) =>
        (long)minutePrice * (int)MathF.Ceiling(remainingSeconds / 60f);
}
