using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>A building that is offered on the current island. The prices don't include discounts.</summary>
public sealed class IslandItem
{
    public IslandItem(int level, IslandConfiguration config, IslandCatalogItem item)
    {
        Id = item.Id;
        Name = item.Name;
        BuildDuration = item.CustomData.BuildTime;
        Price = item.VirtualCurrencyPrices;
        Rewards = item.CustomData.Rewards;
        RepairPrice = GetRepairPrice(item.VirtualCurrencyPrices, config.island_item_fix_price_ratio);
        RepairPrize = item.CustomData.RepairRewards;
        FinishNowMinutePrice = config.island_item_finish_now_price;
        BoostDuration = config.island_item_boost_duration;
        BoostSpeed = config.island_item_boost_speed;
        BoostAvailable = level >= config.available_boost_from_level;
    }

    public string Id { get; }
    public string Name { get; }

    /// <summary>The seconds that building takes without a boost.</summary>
    public int BuildDuration { get; }
    public IReadOnlyDictionary<string, long> Price { get; }
    public IReadOnlyDictionary<string, long> Rewards { get; }

    public long CoinPrice => Price[Currencies.COINS];
    public long RepairPrice { get; }
    public IReadOnlyDictionary<string, long> RepairPrize { get; }

    /// <summary>The price in gems for each remaining minute.</summary>
    public int FinishNowMinutePrice { get; }
    public int BoostDuration { get; }
    public int BoostSpeed { get; }
    public bool BoostAvailable { get; }

    public static List<IslandItem> FromServerConfItems(int level, IslandConfiguration config, IEnumerable<IslandCatalogItem> items) =>
        [.. items.Select(item => new IslandItem(level, config, item))];

    public static long GetRepairPrice(IReadOnlyDictionary<string, long> itemVirtualCurrencyPrices, decimal fixPriceRatio) =>
        IslandPrices.Repair(itemVirtualCurrencyPrices[Currencies.COINS], fixPriceRatio);
}
