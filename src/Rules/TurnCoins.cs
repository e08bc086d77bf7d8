namespace Kestrane.Rules;

/// <summary>Coins that a won turn pays.</summary>
public static class TurnCoins
{
    /// <summary>Fewest and most coins that lie on one gap.</summary>
    public const int MIN_PER_GAP = 4, MAX_PER_GAP = 7;

    /// <summary>The value of a coin at a level. A missing level takes the value of the nearest one below, or else the lowest.</summary>
    public static int ValueAt(IReadOnlyDictionary<int, int> values, int level) =>
        values.TryGetValue(level, out int value) ? value
        : values.Where(known => known.Key <= level).DefaultIfEmpty(values.MinBy(known => known.Key)).MaxBy(known => known.Key).Value;

    /// <summary>Coins of the gap times the level's coin value times the bet, never negative and never past 64 bits.</summary>
    public static long Won(int gapCoins, int levelValue, int bet)
    {
        if (gapCoins <= 0 || levelValue <= 0 || bet <= 0)
            return 0;

        return (long)Int128.Min((Int128)gapCoins * levelValue * bet, long.MaxValue);
    }
}
