namespace Kestrane.Tolvik;

/// <summary>The currencies in which a season pass saves, and those that are paid for them at the season's end.</summary>
/// <param name="currencies">The currency that is paid, by the currency in which the pass saves.</param>
public sealed class PassBank(IReadOnlyDictionary<string, string> currencies)
{
    public IEnumerable<string> Codes => currencies.Keys;

    /// <summary>Returns the amounts to pay. They equal the saved ones, and aren't scaled with the player's level.</summary>
    public Dictionary<string, long> PayOut(Func<string, long> saved) => currencies
        .GroupBy(currency => currency.Value, currency => saved(currency.Key)).ToDictionary(payout => payout.Key, payout => payout.Sum());
}
