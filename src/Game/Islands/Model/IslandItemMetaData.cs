namespace Kestrane.Tolvik;

public sealed class IslandItemMetaData
{
    /// <summary>In seconds.</summary>
    public int BuildTime;
    public Dictionary<string, long> Rewards = [];
    public Dictionary<string, long> RepairRewards = [];
}
