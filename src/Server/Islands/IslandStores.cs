namespace Kestrane.Server;

/// <summary>The islands of all levels, made from their themes and one price formula.</summary>
public sealed class IslandStores
{
    /// <summary>The building time if the content has none for a level.</summary>
    private const int BUILD_SECONDS = 4;

    /// <summary>More than anybody collects. Prizes that are counted from a price still have to be whole numbers.</summary>
    private const double HIGHEST_PRICE = 1e15;

    private readonly IslandsFile file;
    private readonly Dictionary<int, IslandStore> stores;

    public IslandStores(Content content, Economy economy)
    {
        file = content.Get<IslandsFile>("islands");
        stores = Enumerable.Range(1, MaxLevel).ToDictionary(level => level, level => Made(level, economy.CoinValue(level)));
    }

    public int MaxLevel => file.MaxLevel;

    /// <summary>The buildings of a level. The last level has none.</summary>
    public IslandStore this[int level] => stores[level];

    /// <summary>The price in coins for all buildings of a level.</summary>
    public long Price(int level) => stores[level].Items.Sum(item => item.VirtualCurrencyPrices[Currencies.COINS]);

    /// <summary>The part of the level's price from which free coins are counted.</summary>
    public double PrizeBase(int level) =>
        Price(level) * Find(file.PrizeParts, level, 1);

    public IslandStore? Find(string storeId) => stores.Values.FirstOrDefault(store => store.Id == storeId);

    private IslandStore Made(int level, int coinValue)
    {
        int first = Math.Min(level, file.Prices.Count);
        int late = Math.Max(level - Math.Max(file.LateFrom, first), 0);
        double price = file.Prices[first - 1] * Math.Pow(file.Growth, level - first - late) * Math.Pow(file.LateGrowth, late) * coinValue;
        if (price > HIGHEST_PRICE)
            throw new InvalidDataException($"islands.json: The island of level {level} costs more coins than can be counted");

        List<string> names = level == MaxLevel ? [] : file.Themes[(level - 1) % file.Themes.Count].Buildings;
        double[] weights = [.. names.Select((_, i) => Math.Pow(file.BuildingGrowth, i))];
        var rewards = new Dictionary<string, long>(file.IslandRewards?.GetValueOrDefault(level) ?? []);
        rewards[Currencies.COINS] = rewards.GetValueOrDefault(Currencies.COINS) + Handsome(price * file.IslandCoins);
        rewards[Currencies.STEPS] = rewards.GetValueOrDefault(Currencies.STEPS) + file.IslandSteps;

        return new IslandStore(
            $"island_{level}",
            [.. names.Select((name, i) => Building(level, i, name, Handsome(price * weights[i] / weights.Sum())))],
            new IslandStore.StoreData(names.Count == 0 ? [] : rewards.Where(reward => reward.Value != 0).ToDictionary()));
    }

    private IslandStore.Item Building(int level, int index, string name, long price)
    {
        return new IslandStore.Item(
            $"island_{level}_item_{index + 1}", "IslandItem", name,
            new IslandStore.ItemData(
                Find(file.BuildSeconds, level, index, BUILD_SECONDS), Find(file.BuildingRewards, level, index, file.Rewards), file.RepairRewards),
            new Dictionary<string, long> { [Currencies.COINS] = price });
    }

    private static T Find<T>(Dictionary<int, List<T>>? byLevel, int level, int index, T otherwise) =>
        Find(byLevel, level, []) is { Count: > 0 } ofBuildings ? ofBuildings[Math.Min(index, ofBuildings.Count - 1)] : otherwise;

    /// <summary>Returns the entry of the highest level that isn't above the given one.</summary>
    private static T Find<T>(Dictionary<int, T>? byLevel, int level, T otherwise) =>
        (byLevel ?? []).Where(entry => entry.Key <= level).OrderBy(entry => entry.Key).Select(entry => entry.Value).LastOrDefault(otherwise);

    /// <summary>Rounds a price to two significant digits: 8,300 instead of 8,274.</summary>
    private static long Handsome(double price)
    {
        double unit = Math.Pow(10, Math.Floor(Math.Log10(price)) - 1);
        return (long)(Math.Round(price / unit) * unit);
    }
}
