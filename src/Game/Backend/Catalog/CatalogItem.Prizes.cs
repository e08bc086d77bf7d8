using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>What the item contains for this player, and whether it can be granted now.</summary>
public sealed partial class CatalogItem
{
    /// <summary>Amounts by currency code, scaled for the level and multiplied by the bet.</summary>
    public Dictionary<string, long> GetVcsPrizes(string? multiplierId, int playerLevel, int bet)
    {
        var prizes = new Dictionary<string, long>();

        if (AdditionalRewards != null)
        {
            // Additional rewards aren't multiplied by the bet.
            foreach ((string code, long amount) in AdditionalRewards.GetVcsPrizes("", 0, 1))
                Add(code, catalog.Scale(AdditionalRewards.AdditionalRewardVcMultiplier, playerLevel, code, amount));
        }

        foreach ((string code, uint amount) in virtualCurrencies)
            Add(code, Amounts.Times(catalog.Scale(multiplierId, playerLevel, code, amount), bet));

        return prizes;

        void Add(string code, long amount) => prizes[code] = prizes.GetValueOrDefault(code) + amount;
    }

    /// <summary>The amounts with their pictures.</summary>
    public Dictionary<string, object?> ProcessVcPrizes(IReadOnlyDictionary<string, long> amounts)
    {
        var prizes = new Dictionary<string, object?>();

        foreach ((string code, long amount) in amounts)
        {
            if (catalog.GetVcHandler(code) is { } handler)
            {
                prizes[code] = new Dictionary<string, object?> { ["dynamicImages"] = handler.Images, ["text"] = amount };
            }
            else
            {
                catalog.Report($"Failed loading image for currency[{code}, {amount}]");
                prizes[code] = amount;
            }
        }

        return prizes;
    }

    /// <summary>
    /// Returns everything that the item contains, for views and for granting: by currency code, and by type of bundle item. Several items of
    /// one type are returned as a list.
    /// </summary>
    public Dictionary<string, object?> ResolvePrizes(string? multiplierId, int playerLevel, int bet)
    {
        Dictionary<string, object?> prizes = ProcessVcPrizes(GetVcsPrizes(multiplierId, playerLevel, bet));

        foreach (IBundleItem item in BundleItems.Concat(AdditionalRewards?.BundleItems ?? []))
        {
            if (!prizes.TryGetValue(item.Id!, out object? present))
                prizes.Add(item.Id!, item.ToDictionary());
            else if (present is List<object?> several)
                several.Add(item.ToDictionary());
            else
                prizes[item.Id!] = new List<object?> { present, item.ToDictionary() };
        }

        return prizes;
    }

    /// <summary>Whether all of its currencies and bundle items can be granted now.</summary>
    public bool IsValid() => catalog.CanBeGiven(Contents);

    internal PrizeContents<IBundleItem> Contents => new(GetVcsPrizes("", 0, 1).Keys, BundleItems.Concat(bundledItems));
}
