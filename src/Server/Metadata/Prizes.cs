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

    /// <summary>
    /// The multipliers id of coins that are paid for. They are counted in the level's coin value, and never in less than this part of what the whole
    /// island costs: free coins grow with the island, and bought ones would soon be worth less.
    /// </summary>
    public const string BY_PURCHASE = "by_purchase";
    private const double PART_OF_ISLAND = 1 / 30_000.0;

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
        Dictionary<int, long> islandPrices = Enumerable.Range(1, islands.MaxLevel - 1).ToDictionary(level => level, islands.Price);
        Multipliers = written with
        {
            VCMultipliers = new(written.VCMultipliers)
            {
                // The content may let other currencies grow, too.
                [BY_LEVEL] = new(written.VCMultipliers.GetValueOrDefault(BY_LEVEL) ?? []) { [Currencies.COINS] = Table(coinValues) },
                [BY_ISLAND] = new(written.VCMultipliers.GetValueOrDefault(BY_ISLAND) ?? []) { [Currencies.COINS] = Table(islandPrices.ToDictionary(island => island.Key, island => island.Value / 1000.0)) },
                [BY_PURCHASE] = new(written.VCMultipliers.GetValueOrDefault(BY_PURCHASE) ?? [])
                {
                    [Currencies.COINS] = Table(coinValues.ToDictionary(
                        level => level.Key, level => Math.Max(level.Value, islandPrices.GetValueOrDefault(level.Key, islandPrices.Values.Max()) * PART_OF_ISLAND))),
                },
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
