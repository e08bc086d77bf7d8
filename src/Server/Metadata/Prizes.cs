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
                // The content may let other currencies grow, too.
                [BY_LEVEL] = new(written.VCMultipliers.GetValueOrDefault(BY_LEVEL) ?? []) { [Currencies.COINS] = Table(coinValues) },
                [BY_ISLAND] = new(written.VCMultipliers.GetValueOrDefault(BY_ISLAND) ?? []) { [Currencies.COINS] = Table(Enumerable.Range(1, islands.MaxLevel - 1).ToDictionary(level => level, level => islands.Price(level) / 1000.0)) },
            },
        };
    }

    public VCMultipliersConfig Multipliers { get; }

    /// <summary>Gives an item's currencies and its parts.</summary>
    /// <param name="bet">The item's currencies are multiplied by it; all else comes once.</param>
    public void Give(PlayerSession player, string itemId, string? multipliersId = null, int bet = 1)
    {
        CatalogItem item = catalog[itemId];
        foreach ((string code, uint amount) in item.Bundle.BundledVirtualCurrencies)
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(Multipliers, multipliersId, player.Level, code, amount), bet));

        foreach (CatalogItem part in catalog.PartsOf(item))
        {
            if (part.ItemClass == Catalog.GIFT_CLASS)
                Give(player, ContentOf(part), multipliersId);

            foreach (IItemReceiver receiver in receivers)
                receiver.Receive(player, part);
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
