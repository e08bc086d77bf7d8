namespace Kestrane.Tolvik;

/// <summary>What a season pass saves up, and what the player gets for it at the season's end.</summary>
/// <param name="currencies">From the code in which is saved up to the one that is paid out.</param>
public sealed class PassBank(IReadOnlyDictionary<string, string> currencies)
{
    public IEnumerable<string> Codes => currencies.Keys;

    /// <summary>Saved amounts are paid out one to one; the player's level doesn't scale them.</summary>
    public Dictionary<string, long> PayOut(Func<string, long> saved) => currencies
        .GroupBy(currency => currency.Value, currency => saved(currency.Key)).ToDictionary(payout => payout.Key, payout => payout.Sum());
}
