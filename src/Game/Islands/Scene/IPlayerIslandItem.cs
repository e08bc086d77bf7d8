namespace Kestrane.Ombrix;

/// <summary>A building in the form that its views use. All values are current.</summary>
public interface IPlayerIslandItem
{
    string Id { get; }
    string Name { get; }

    /// <summary>The price in coins, with and without the current discount.</summary>
    long Price { get; }
    long OriginalPrice { get; }
    long RepairPrice { get; }
    long OriginalRepairPrice { get; }
    IReadOnlyDictionary<string, long> Rewards { get; }
    IReadOnlyDictionary<string, long> RepairRewards { get; }

    /// <summary>The name of the player who broke the building last, and the name or web address of their picture; null if unknown.</summary>
    (string Name, string Avatar)? Attacker { get; }

    bool BoostAvailable { get; }

    /// <summary>The factor by which a boost speeds the building up.</summary>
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
