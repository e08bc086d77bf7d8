namespace Kestrane.Tolvik;

public sealed class IslandStoreMetaData
{
    /// <summary>For the finished island.</summary>
    public Dictionary<string, long> Rewards = [];
}
