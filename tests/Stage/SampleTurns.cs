/*
 * Plays the part of the turn manager for a board: it hands out treasures in a fixed order and
 * records what the board reports. Starting and ending a turn involve no waiting of their own, so a
 * test can compare Reported and Levels with what it did.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Free turns with treasures from a list, for a board without a server.</summary>
public sealed class SampleTurns : ITurnManager
{
    private readonly List<Collectable> treasures;
    private int next;

    public SampleTurns(GameHost host, params string[] treasureNames)
    {
        Catalog catalog = new(new VCMultipliersData(), host);
        // The order of the names is the order of the pillars. At least one name is needed, because
        // both the default item and the repetition rely on a filled list.
        treasures = [.. treasureNames.Select(name => new Collectable(
            new CatalogItem(catalog,
                new CatalogRecord { ItemId = name == "" ? "empty_collectable" : name, ItemClass = "PackBundle", DisplayName = name }), [], null))];
    }

    /// <summary>Never raised, because there is no server.</summary>
    public event Action<ProcessTurnResult>? OnAnswered
    {
        add { }
        remove { }
    }

    public List<Func<IEnumerable<(string Key, object? Value)>>> StepDetails { get; } = [];

    /// <summary>The coins and the treasure of each turn; no treasure for a lost one.</summary>
    public List<(int Coins, string? Treasure)> Reported { get; } = [];

    public List<SuccessLevel> Levels { get; } = [];

    public int Bet { get; set; } = 1;
    public BetType BetType { get; set; } = BetType.low;
    public int CoinValue => 100;

    /// <summary>Makes every call for outcomes fail.</summary>
    public bool IsBroken { get; set; }

    /// <summary>
    /// The remainder restarts the list: two treasures come as 0, 1, 0, 1. A broken call throws
    /// before the counter moves, so the same treasure is next after recovery.
    /// </summary>
    public IBucketItem GetNextPillarItem() =>
        IsBroken ? throw new InvalidOperationException("No outcome") : treasures[next++ % treasures.Count];

    public Collectable GetDefaultItem() => treasures[0];
    public bool TakeOverride(string collectableId) => false;

    public Task StartProcessTurn(int amount, IBucketItem? found)
    {
        Reported.Add((amount, found?.Name));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Hands back the task of the answer itself, so the turn ends, or fails, together with it.
    /// </summary>
    public Task EndProcessTurn(int amount, Collectable collectableToGrant, Task answer) => answer;
    /// <summary>
    /// Every treasure is worth 10 times 100, thus 1000 coins, regardless of the bet.
    /// </summary>
    public long FoundCollectable(Collectable collectable) => 10 * CoinValue;
    public Task CatchUp() => Task.CompletedTask;

    public void SettleSoon()
    {
    }

    public void SendStepEvent(SuccessLevel successLevel, IBucketItem? found, IBucketItem next, int coins, bool isAutoPlay) =>
        Levels.Add(successLevel);

    public void SendGameTabEvent(IBucketItem next, bool isSwipe, MenuTab? previous) { }
}
