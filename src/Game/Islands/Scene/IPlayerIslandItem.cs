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

    /// <summary>Who has broken it last, with their picture's name or web address; nothing where that isn't known.</summary>
    (string Name, string Avatar)? Attacker { get; }

    /// <summary>A boost is offered for it.</summary>
    bool BoostAvailable { get; }

    /// <summary>How many seconds of building pass in one of a boost.</summary>
    int BoostSpeed { get; }

    bool GetIsCompleted();
    bool GetIsBroken();
    bool GetIsBoosted();

    /// <summary>The price in gems for finishing the building now, which falls with the time left; -1 if it isn't bought.</summary>
    long GetGemPrice();

    /// <summary>The price in gems in the tutorial: that of one minute, whatever time is left.</summary>
    int GetGemFirstPrice();

    /// <summary>In seconds; -1 if the building isn't bought.</summary>
    int GetRemainingTime();
    int GetBuildDuration();
}
