namespace Kestrane.Ombrix;

/// <summary>Shows the player's balance of each currency that an offer takes.</summary>
public sealed class CurrencyBalances : Component
{
    /// <summary>Creates the counter for a currency.</summary>
    [SceneData] internal Func<string, Counter> add = null!;

    private readonly Dictionary<string, Counter> counters = [];

    /// <param name="balances">By currency; null hides all.</param>
    public void Render(IReadOnlyDictionary<string, long>? balances)
    {
        SceneObject.SetActive(balances is { Count: > 0 });
        foreach ((string code, Counter counter) in counters)
            counter.SetActive(balances?.ContainsKey(code) == true);

        foreach ((string code, long balance) in balances ?? new Dictionary<string, long>())
        {
            if (!counters.TryGetValue(code, out Counter? counter))
                counters.Add(code, counter = add(code));
            counter.SetValue(balance, 0);
        }
    }

    /// <summary>Highlights a currency of which the player has too little.</summary>
    public void ShowMissing(string code) => counters.GetValueOrDefault(code)?.Beat();
}
