namespace Kestrane.Server;

/// <summary>What can be built on the island of a level.</summary>
public sealed record IslandStore(string Id, IReadOnlyList<IslandStore.Item> Items, IslandStore.StoreData Metadata)
{
    /// <summary>The coin price is always among the prices.</summary>
    public sealed record Item(string Id, string ItemClass, string Name, ItemData CustomData, Dictionary<string, long> VirtualCurrencyPrices);

    /// <param name="BuildTime">Seconds.</param>
    public sealed record ItemData(int BuildTime, Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards);

    /// <param name="Rewards">For the finished island.</param>
    public sealed record StoreData(Dictionary<string, long> Rewards);
}
