namespace Kestrane.Ombrix;

/// <summary>Shows the player's balance of each currency that an offer takes.</summary>
public sealed class CurrencyBalances : Component
{
    /// <summary>Creates the counter for a currency, and its picture.</summary>
    [SceneData] internal Func<string, (Counter Counter, Image Picture)> add = null!;

    private readonly Dictionary<string, (Counter Counter, Image Picture)> counters = [];

    /// <param name="balances">By currency; null hides all.</param>
    /// <param name="findImages">Returns the pictures that a currency's event has chosen.</param>
    public void Render(IReadOnlyDictionary<string, long>? balances, Func<string, IReadOnlyList<Dictionary<string, object?>>?> findImages)
    {
        SceneObject.SetActive(balances is { Count: > 0 });
        foreach ((string code, (Counter counter, _)) in counters)
            counter.SetActive(balances?.ContainsKey(code) == true);

        foreach ((string code, long balance) in balances ?? new Dictionary<string, long>())
        {
            if (!counters.TryGetValue(code, out var shown))
                counters.Add(code, shown = add(code));
            shown.Counter.SetValue(balance, 0);
            shown.Picture.ShowCurrency(code, findImages(code));
        }
    }

    /// <summary>Highlights a currency of which the player has too little.</summary>
    public void ShowMissing(string code) => counters.GetValueOrDefault(code).Counter?.Beat();
}
