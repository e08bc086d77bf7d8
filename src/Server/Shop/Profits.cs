using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Finds goods that pay for themselves: players can buy them without end, and get back more of the same currency each time.</summary>
internal sealed class Profits(Catalog catalog, Prizes prizes, CardBook cards, CardPacks packs, IslandStores islands)
{
    private const double ALL = 100;

    /// <summary>Returns the currency that such goods multiply; null for all other goods.</summary>
    public string? Find(Terms terms)
    {
        if (terms.HasEnd || terms.IsForMoney || terms.Is_Task || terms.Price.Values.FirstOrDefault() <= 0)
            return null;

        string paid = terms.Price.First().Key;
        double most = Math.Max(Count(terms.prize_bundle, paid), Count(terms.backup_prize_bundle, paid));
        return most > 0 && Enumerable.Range(1, islands.MaxLevel).Any(IsProfit) ? paid : null;

        bool IsProfit(int level) => most * FactorOf(terms, paid, level) > Shop.PriceOf(terms, prizes.Multipliers, level).Amount;
    }

    private double FactorOf(Terms terms, string code, int level) =>
        PrizeScaling.Factors(prizes.Multipliers, terms.VcMultipliers_Id, level).GetValueOrDefault(code, 1d);

    /// <summary>Returns how much of the currency is in a prize, its item, and the gifts and packs in it.</summary>
    private double Count(PrizeBundle prize, string code)
    {
        double amount = prize.virtual_currencies?.GetValueOrDefault(code) ?? 0;
        if (string.IsNullOrEmpty(prize.bundle_id) || !catalog.Has(prize.bundle_id))
            return amount;

        CatalogItem item = catalog[prize.bundle_id];
        return amount + item.Bundle.BundledVirtualCurrencies.GetValueOrDefault(code) + catalog.PartsOf(item).Sum(part =>
            part.ItemClass == Catalog.GIFT_CLASS ? Count(new PrizeBundle { bundle_id = Prizes.ContentOf(part) }, code)
            : code == Currencies.BLUE_STARS && packs.FindTicket(part) is { } pack ? cards.Rules.Packs.GetValueOrDefault(pack) * StarsOfCard()
            : 0);
    }

    /// <summary>Returns the stars that a card of a pack brings on average to players who have the whole album.</summary>
    private double StarsOfCard()
    {
        CardsFile rules = cards.Rules;
        int[] rarities = [.. rules.Sets.SkipLast(rules.ChaseSets).SelectMany(set => set.Rarities).Distinct()];
        return rarities.Sum(rarity => rarity * rules.Odds[rarity]) / rarities.Sum(rarity => rules.Odds[rarity]) * (1 - rules.Jokers / ALL);
    }
}
