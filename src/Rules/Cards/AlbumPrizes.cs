namespace Kestrane.Rules;

/// <summary>What a whole album is worth, each time that it is completed.</summary>
public static class AlbumPrizes
{
    /// <param name="prizes">For the first time, the second and so on; the last one holds from then on.</param>
    /// <param name="begunAnew">How often the player has begun the album anew.</param>
    public static T Current<T>(IReadOnlyList<T> prizes, int begunAnew) => prizes[Math.Clamp(begunAnew, 0, prizes.Count - 1)];

    public static bool MayBeginAnew<T>(IReadOnlyCollection<T> prizes, int begunAnew) => begunAnew < prizes.Count - 1;

    /// <summary>The currencies grown by what a completed chase adds to them.</summary>
    public static Dictionary<string, uint> Multiply(IReadOnlyDictionary<string, uint> amounts, float multiplier, IEnumerable<string> currencies)
    {
        var grown = new Dictionary<string, uint>(amounts);
        foreach (string code in currencies.Where(grown.ContainsKey))
            grown[code] = (uint)Math.Clamp(MathF.Floor(multiplier * grown[code]), 0d, uint.MaxValue);
        return grown;
    }
}
