/*
 * Presents a building's record as an IPlayerIslandItem for the attack. State is read from the
 * record at each call, so GetIsBroken is true as soon as Break has run, while prices, rewards and
 * boosts are fixed values.
 */
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A building of an opponent's island. It can't be bought, so it has no prices.</summary>
internal sealed class RaidedItem(PlayerIslandItemRecord record) : IPlayerIslandItem
{
    public string Id => record.id;
    public string Name => "";
    public long Price => 0;
    public long OriginalPrice => 0;
    public long RepairPrice => 0;
    public long OriginalRepairPrice => 0;
    public IReadOnlyDictionary<string, long> Rewards { get; } = new Dictionary<string, long>();
    public IReadOnlyDictionary<string, long> RepairRewards => Rewards;

    /// <summary>
    /// Null unless the name is a text that isn't empty. A missing avatar becomes an empty text, so
    /// the name alone is enough.
    /// </summary>
    public (string Name, string Avatar)? Attacker =>
        record.attacker_info?.GetValueOrDefault("name") is string { Length: > 0 } name
            ? (name, record.attacker_info.GetValueOrDefault("avatar") as string ?? "") : null;

    public bool BoostAvailable => false;
    public int BoostSpeed => 1;

    public void Break() => record.is_broken = true;

    public bool GetIsCompleted() => record.completed;
    public bool GetIsBroken() => record.is_broken;
    public bool GetIsBoosted() => false;
    public long GetGemPrice() => -1;
    public int GetGemFirstPrice() => 0;
    /// <summary>
    /// A completed building has 0 left, and one that isn't completed gives -1 instead of a time.
    /// </summary>
    public int GetRemainingTime() => record.completed ? 0 : -1;
    public int GetBuildDuration() => record.build_duration;
}
