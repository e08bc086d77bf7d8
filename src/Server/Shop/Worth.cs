using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Estimates what goods are worth, in gems as the server's own store sells them. That finds prices in the wrong currency.</summary>
internal sealed class Worth(Catalog catalog, Prizes prizes, EventPrizes contents, IslandStores islands)
{
    private const double GEMS_PER_STEP = 0.5, COIN_VALUES_PER_GEM = 20;

    /// <summary>Goods for so many times less than their worth are no bargain, but a mistake.</summary>
    private const int TOO_MANY_TIMES = 10;

    /// <summary>The prices of the store's own items, such as packs of cards.</summary>
    private readonly Dictionary<string, long> items = new Content(ServerOptions.OwnContent).GetEach("store", written => new Goods(written).Terms)
        .Where(terms => terms.IsOfStore && terms.Price.ContainsKey(Currencies.GEMS))
        .GroupBy(terms => terms.Bundle_Id, terms => terms.Price[Currencies.GEMS]).ToDictionary(price => price.Key, price => price.Min());

    /// <summary>
    /// Whether the price seems to be meant in gems: it is in coins or energy, which makes it far too low, and as many gems would be about right.
    /// </summary>
    public bool IsMeantInGems(Terms terms)
    {
        int level = FirstLevelOf(terms);
        (string code, long price) = Shop.PriceOf(terms, prizes.Multipliers, level);
        double worth = InGems(terms.prize_bundle, terms.VcMultipliers_Id, level);
        return code is Currencies.COINS or Currencies.STEPS
            && TOO_MANY_TIMES * InGems(code, price, level) <= worth && price <= TOO_MANY_TIMES * worth;
    }

    /// <summary>
    /// Returns the coins in the goods if no multipliers let them grow, and they are worth less than a gem from the start; otherwise 0.
    /// </summary>
    public long FindFewCoins(Terms terms)
    {
        int level = FirstLevelOf(terms);
        long coins = contents.CurrenciesOf(terms.prize_bundle).GetValueOrDefault(Currencies.COINS);
        bool isGrowing = PrizeScaling.Factors(prizes.Multipliers, terms.VcMultipliers_Id, level).ContainsKey(Currencies.COINS);
        return !isGrowing && InGems(Currencies.COINS, coins, level) < 1 ? coins : 0;
    }

    private int FirstLevelOf(Terms terms) => Math.Clamp(terms.Level, 1, islands.MaxLevel);

    private double InGems(PrizeBundle prize, string? multipliersId, int level)
    {
        double worth = contents.CurrenciesOf(prize).Sum(amount =>
            InGems(amount.Key, PrizeScaling.Scale(prizes.Multipliers, multipliersId, level, amount.Key, amount.Value), level));
        return prize.LegacyID() is { Length: > 0 } id && catalog[id].Bundle.BundledVirtualCurrencies.Count == 0
            ? worth + items.GetValueOrDefault(id) : worth;
    }

    private double InGems(string code, long amount, int level) => code switch
    {
        Currencies.GEMS => amount,
        Currencies.STEPS => amount * GEMS_PER_STEP,
        Currencies.COINS => amount / PrizeScaling.Factors(prizes.Multipliers, Prizes.BY_PURCHASE, level)[Currencies.COINS] / COIN_VALUES_PER_GEM,
        _ => 0,
    };
}
