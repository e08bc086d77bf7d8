namespace Kestrane.Tolvik;

public sealed class IslandItemMetaData
{
    /// <summary>Seconds.</summary>
    public int BuildTime;
    public Dictionary<string, long> Rewards = [];
    public Dictionary<string, long> RepairRewards = [];
}
