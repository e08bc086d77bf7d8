using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Describes prizes for views and analytics events.</summary>
public sealed partial class PrizeManager
{
    /// <param name="setValue">False leaves out the values of single items, and only says that they are there.</param>
    /// <param name="includeGiftPrizes">Whether the content of gifts is listed, too.</param>
    public static Dictionary<string, object?> CreatePrizesDictionary(
        IReadOnlyList<CatalogItem> prizesToGrant, int playerLevel, string? VCMultipliersId, bool setValue, bool includeGiftPrizes)
    {
        var prizes = new PrizeDictionary(setValue, includeGiftPrizes);
        foreach (CatalogItem item in prizesToGrant)
            prizes.Add(item.ResolvePrizes(VCMultipliersId, playerLevel, 1));
        return prizes.Entries;
    }

    public static Dictionary<string, object?> CreatePrizesDictionary(
        PrizeBank prizeBank, int playerLevel, bool setValue, bool includeGiftPrizes)
    {
        var prizes = new PrizeDictionary(setValue, includeGiftPrizes);
        foreach ((CatalogItem item, string? multiplierId, int bet) in prizeBank.Items)
            prizes.Add(item.ResolvePrizes(multiplierId, playerLevel, bet));
        return prizes.Entries;
    }

    public static Dictionary<string, long> CountCurrencies(IEnumerable<CatalogItem> prizes, int playerLevel, string? VCMultipliersId) =>
        prizes.SelectMany(prize => prize.GetVcsPrizes(VCMultipliersId, playerLevel, 1)).GroupBy(amount => amount.Key, amount => amount.Value)
            .ToDictionary(amounts => amounts.Key, amounts => amounts.Sum());

    /// <param name="prize">See <see cref="CatalogItem.ResolvePrizes"/>.</param>
    public static Dictionary<string, object?> CreatePrizeDictionary(
        IReadOnlyDictionary<string, object?> prize, bool setValue, bool includeGiftPrizes)
    {
        var prizes = new PrizeDictionary(setValue, includeGiftPrizes);
        prizes.Add(prize);
        return prizes.Entries;
    }

    /// <summary>Amounts of currencies and numbers of items, as texts.</summary>
    public static Dictionary<string, string> CreatePrizeAnalyticsDict(
        IReadOnlyDictionary<string, object?> prizeDictionary, bool includeGiftPrizes) =>
        PrizeDictionary.Flatten(prizeDictionary, includeGiftPrizes);
}
