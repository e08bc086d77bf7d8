using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A currency that an event's players get from the mission bar and the daily missions while the event runs.</summary>
internal sealed record BarToken(string Currency, BarTokenRates Rates)
{
    /// <summary>
    /// Adds the token to a prize, which may have it already: the content may name an amount itself, beside an item or in it. That amount stays.
    /// </summary>
    public PrizeBundle AddTo(PrizeBundle prize, uint amount, Catalog catalog)
    {
        bool isThere = prize.virtual_currencies?.ContainsKey(Currency) == true
            || (!string.IsNullOrEmpty(prize.bundle_id) && catalog.Has(prize.bundle_id)
                && catalog[prize.bundle_id].Bundle.BundledVirtualCurrencies.ContainsKey(Currency));
        return isThere || amount == 0 ? prize : prize with { virtual_currencies = new(prize.virtual_currencies ?? []) { [Currency] = amount } };
    }
}

/// <summary>How much of its currency an event has the bars bring. The event's content names it as "bar_tokens".</summary>
/// <param name="PerHundred">How many tokens a hundred points of the mission bar bring.</param>
/// <param name="PerDailyMission">How many tokens each daily mission brings.</param>
internal sealed record BarTokenRates(
    [property: JsonPropertyName("per_hundred_points")] double PerHundred = 0,
    [property: JsonPropertyName("per_daily_mission")] uint PerDailyMission = 0)
{
    public const string FIELD = "bar_tokens";

    /// <exception cref="InvalidDataException">A rate is below 0.</exception>
    public static BarTokenRates? Read(JsonObject content)
    {
        BarTokenRates? rates = content[FIELD].Deserialize<BarTokenRates>(Json.Options);
        return rates?.PerHundred < 0 ? throw new InvalidDataException($"The \"{FIELD}\" are at least 0") : rates;
    }
}
