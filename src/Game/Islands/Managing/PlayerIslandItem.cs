using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>A building of the player's island in the form that views use: the offer, and the player's progress on it.</summary>
public sealed class PlayerIslandItem(Tolvik.Island island, Tolvik.IslandItem islandItem) : IPlayerIslandItem
{
    public string Id => islandItem.Id;
    public string Name => islandItem.Name;
    public long Price => island.GetPrice(islandItem);
    public long OriginalPrice => islandItem.CoinPrice;
    public long RepairPrice => island.GetRepairPrice(islandItem);
    public long OriginalRepairPrice => islandItem.RepairPrice;
    public IReadOnlyDictionary<string, long> Rewards => islandItem.Rewards;
    public IReadOnlyDictionary<string, long> RepairRewards => islandItem.RepairPrize;

    public (string Name, string Avatar)? Attacker =>
        Owned?.OtherPlayerInfo is { Name: { Length: > 0 } name } attacker ? (name, attacker.AvatarStr) : null;

    private Tolvik.PlayerIslandItem? Owned => island.FindPlayerItem(Id);

    public bool BoostAvailable => islandItem.BoostAvailable;
    public int BoostSpeed => islandItem.BoostSpeed;

    public bool GetIsCompleted() => Owned is { Completed: true };
    public bool GetIsBroken() => Owned is { Broken: true };
    public bool GetIsBoosted() => Owned is { Completed: false, InBoost: true };
    public long GetGemPrice() => Owned?.FinishNowPrice[Currencies.GEMS] ?? -1;
    public int GetGemFirstPrice() => islandItem.FinishNowMinutePrice;
    public int GetRemainingTime() => Owned?.RemainingBuildTime ?? -1;
    public int GetBuildDuration() => islandItem.BuildDuration;
}
