namespace Kestrane.Ombrix;

/// <summary>A building as its views know it, always as it is now.</summary>
public interface IPlayerIslandItem
{
    string Id { get; }
    string Name { get; }

    /// <summary>Coins to buy it now, and without the discount of the moment.</summary>
    long Price { get; }
    long OriginalPrice { get; }
    long RepairPrice { get; }
    long OriginalRepairPrice { get; }
    IReadOnlyDictionary<string, long> Rewards { get; }
    IReadOnlyDictionary<string, long> RepairRewards { get; }

    bool GetIsCompleted();
    bool GetIsBroken();

    /// <summary>Seconds; -1 while it isn't bought.</summary>
    int GetRemainingTime();
    int GetBuildDuration();
}
