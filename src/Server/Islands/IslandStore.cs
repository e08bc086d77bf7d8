namespace Kestrane.Server;

/// <summary>The buildings that can be built on the island of a level.</summary>
public sealed record IslandStore(string Id, IReadOnlyList<IslandStore.Item> Items, IslandStore.StoreData Metadata)
{
    /// <summary>A building. Its prices always include one in coins.</summary>
    public sealed record Item(string Id, string ItemClass, string Name, ItemData CustomData, Dictionary<string, long> VirtualCurrencyPrices);

    /// <param name="BuildTime">In seconds.</param>
    public sealed record ItemData(int BuildTime, Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards);

    /// <param name="Rewards">The rewards for the finished island.</param>
    public sealed record StoreData(Dictionary<string, long> Rewards);
}
