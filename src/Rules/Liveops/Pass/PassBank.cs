namespace Kestrane.Tolvik;

/// <summary>The currencies that a season pass saves up, and what they are paid out as at the season's end.</summary>
/// <param name="currencies">The code that is paid out, by the code in which the pass saves.</param>
public sealed class PassBank(IReadOnlyDictionary<string, string> currencies)
{
    public IEnumerable<string> Codes => currencies.Keys;

    /// <summary>Saved amounts are paid out one to one; the player's level doesn't scale them.</summary>
    public Dictionary<string, long> PayOut(Func<string, long> saved) => currencies
        .GroupBy(currency => currency.Value, currency => saved(currency.Key)).ToDictionary(payout => payout.Key, payout => payout.Sum());
}
