namespace Kestrane.Tolvik;

public sealed class IslandStoreMetaData
{
    /// <summary>The reward for the finished island.</summary>
    public Dictionary<string, long> Rewards = [];
}
