namespace Kestrane.Rules;

/// <summary>The prizes for a whole album, each time that it is completed.</summary>
public static class AlbumPrizes
{
    /// <param name="prizes">The prizes for the first completion, the second and so on. The last one is used for all further ones.</param>
    /// <param name="begunAnew">The number of times that the player has started the album again.</param>
    public static T Current<T>(IReadOnlyList<T> prizes, int begunAnew) => prizes[Math.Clamp(begunAnew, 0, prizes.Count - 1)];

    public static bool MayBeginAnew<T>(IReadOnlyCollection<T> prizes, int begunAnew) => begunAnew < prizes.Count - 1;

    /// <summary>The currencies that a completed chase adds, whether the album or the chase was complete first.</summary>
    public static Dictionary<string, uint> Bonus(IReadOnlyDictionary<string, uint> amounts, float multiplier, IEnumerable<string> currencies) =>
        currencies.Distinct().Where(amounts.ContainsKey)
            .Select(code => (Code: code, More: Math.Floor((double)(multiplier * amounts[code])) - amounts[code]))
            .Where(bonus => bonus.More > 0d)
            .ToDictionary(bonus => bonus.Code, bonus => (uint)Math.Min(bonus.More, uint.MaxValue));
}
