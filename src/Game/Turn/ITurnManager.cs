using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What turns cost and bring. The board asks, and shows it.</summary>
public interface ITurnManager
{
    /// <summary>Raised with the server's answer to a turn, won or lost.</summary>
    event Action<ProcessTurnResult>? OnAnswered;

    /// <summary>What events add to the report of each turn.</summary>
    List<Func<IEnumerable<(string Key, object? Value)>>> StepDetails { get; }

    /// <summary>The bet of the turn that runs, or of the last one.</summary>
    int Bet { get; }
    BetType BetType { get; }

    /// <summary>What one coin of a bridge is worth now, at a bet of 1.</summary>
    int CoinValue { get; }

    IBucketItem GetNextPillarItem();

    /// <summary>The outcome of pillars that hold nothing else.</summary>
    Collectable GetDefaultItem();

    /// <summary>Whether that treasure was taken back. Counts once: call it when its pillar was hit.</summary>
    bool TakeOverride(string collectableId);

    /// <summary>Tells the server of a turn. Ends when it has answered, or can't.</summary>
    /// <param name="amount">Coins of the gap.</param>
    /// <param name="found">What the pillar holds; nothing when the bridge has failed.</param>
    Task StartProcessTurn(int amount, IBucketItem? found);

    /// <summary>The reel has stopped: waits for the answer, and pays the coins whatever it is.</summary>
    /// <param name="answer">From <see cref="StartProcessTurn"/>.</param>
    Task EndProcessTurn(int amount, Collectable collectableToGrant, Task answer);

    /// <summary>The character has almost reached the treasure: pays it out. Answers how much it was; 0 for a shield.</summary>
    long FoundCollectable(Collectable collectable);

    /// <summary>Before a turn ends: takes over what the server has, if it doesn't know of the turn.</summary>
    Task CatchUp();

    /// <summary>
    /// Takes over the server's state after a call whose result isn't known: with the running turn, or in a while when there is none.
    /// </summary>
    void SettleSoon();

    /// <summary>Reports how a turn went.</summary>
    /// <param name="found">What it has won, if anything.</param>
    /// <param name="next">What lies on the pillar ahead.</param>
    /// <param name="coins">Coins of the gap.</param>
    void SendStepEvent(SuccessLevel successLevel, IBucketItem? found, IBucketItem next, int coins, bool isAutoPlay);

    /// <summary>Reports that the player has come back to the board.</summary>
    void SendGameTabEvent(IBucketItem next, bool isSwipe, MenuTab? previous);
}
