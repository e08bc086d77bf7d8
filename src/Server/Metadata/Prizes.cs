using System.Globalization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Scales the catalog's prizes by level and pays them out.</summary>
internal sealed class Prizes
{
    /// <summary>The multipliers id of prizes whose coins are counted in the level's coin value.</summary>
    public const string BY_LEVEL = "by_level";

    /// <summary>The multipliers id of prizes whose coins are counted in thousandths of the cost of the level's whole island.</summary>
    public const string BY_ISLAND = "by_island";

    private readonly Catalog catalog;
    private readonly Actions actions;
    private readonly Every<IItemReceiver> receivers;

    public Prizes(
        Content content, TitleData titleData, IslandStores islands, Catalog catalog, Actions actions, Every<IItemReceiver> receivers)
    {
        this.catalog = catalog;
        this.actions = actions;
        this.receivers = receivers;

        VCMultipliersConfig written = content.Get<VCMultipliersConfig>("multipliers");
        var coinValues = titleData.Read<Dictionary<int, double>>("coins_values_per_level");
        Multipliers = written with
        {
            VCMultipliers = new(written.VCMultipliers)
            {
                [BY_LEVEL] = new() { [Currencies.COINS] = Table(coinValues) },
                [BY_ISLAND] = new() { [Currencies.COINS] = Table(Enumerable.Range(1, islands.MaxLevel - 1).ToDictionary(level => level, level => islands.Price(level) / 1000.0)) },
            },
        };
    }

    public VCMultipliersConfig Multipliers { get; }

    /// <summary>Gives an item's currencies, what is in it if it is a gift or holds some, and whatever else it brings.</summary>
    /// <param name="bet">The item's currencies are multiplied by it; all else comes once.</param>
    public void Give(PlayerSession player, string itemId, string? multipliersId = null, int bet = 1)
    {
        CatalogItem item = catalog[itemId];
        foreach ((string code, uint amount) in item.Bundle.BundledVirtualCurrencies)
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(Multipliers, multipliersId, player.Level, code, amount), bet));

        if (item.ItemClass == Catalog.GIFT_CLASS)
            Give(player, ContentOf(item), multipliersId);

        foreach (CatalogItem inner in item.Bundle.BundledItems.Select(id => catalog[id]))
        {
            if (inner.ItemClass == Catalog.GIFT_CLASS)
                Give(player, ContentOf(inner), multipliersId);

            foreach (IItemReceiver receiver in receivers)
                receiver.Receive(player, inner);
        }
    }

    /// <summary>The factors by level. The highest also holds beyond the last level, and where there is nothing to build.</summary>
    private static Dictionary<string, double> Table(Dictionary<int, double> factors) =>
        new(factors.Select(level => KeyValuePair.Create(level.Key.ToString(CultureInfo.InvariantCulture), level.Value)))
        {
            [PrizeScaling.EVERY_OTHER_LEVEL] = factors.Values.Max(),
        };

    public static string ContentOf(CatalogItem gift) => Json.Read<GiftData>(gift.CustomData!).ItemId;

    private sealed record GiftData(string ItemId);
}
