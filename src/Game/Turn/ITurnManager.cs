using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Takes the price of turns and pays out their prizes. The board calls it, and shows the results.</summary>
public interface ITurnManager
{
    /// <summary>Raised with the server's answer to a turn, won or lost.</summary>
    event Action<ProcessTurnResult>? OnAnswered;

    /// <summary>Functions by which events add details to the report of each turn.</summary>
    List<Func<IEnumerable<(string Key, object? Value)>>> StepDetails { get; }

    /// <summary>The bet of the running turn, or else of the last one.</summary>
    int Bet { get; }
    BetType BetType { get; }

    /// <summary>The current value of one coin on a bridge, at a bet of 1.</summary>
    int CoinValue { get; }

    IBucketItem GetNextPillarItem();

    /// <summary>Returns the outcome for pillars without another one.</summary>
    Collectable GetDefaultItem();

    /// <summary>
    /// Returns whether the server has withdrawn this treasure. Each withdrawal counts once, so call this only when the treasure's pillar was hit.
    /// </summary>
    bool TakeOverride(string collectableId);

    /// <summary>Reports a turn to the server. Completes when the server has answered, or the report has failed.</summary>
    /// <param name="amount">The coins for the bridge.</param>
    /// <param name="found">The pillar's outcome; null if the bridge has failed.</param>
    Task StartProcessTurn(int amount, IBucketItem? found);

    /// <summary>Waits for the server's answer after the reel has stopped, and pays the coins whatever the answer is.</summary>
    /// <param name="answer">The task from <see cref="StartProcessTurn"/>.</param>
    Task EndProcessTurn(int amount, Collectable collectableToGrant, Task answer);

    /// <summary>Pays out a treasure when the character has almost reached it. Returns the amount; 0 for a shield.</summary>
    long FoundCollectable(Collectable collectable);

    /// <summary>Takes over the server's state before a turn ends, if the server doesn't know of the turn.</summary>
    Task CatchUp();

    /// <summary>
    /// Takes over the server's state after a call whose result isn't known: at the end of the running turn, or after a while if there is none.
    /// </summary>
    void SettleSoon();

    /// <summary>Reports how a turn went.</summary>
    /// <param name="found">The outcome that the turn has won, if any.</param>
    /// <param name="next">The outcome on the next pillar.</param>
    /// <param name="coins">The coins for the bridge.</param>
    void SendStepEvent(SuccessLevel successLevel, IBucketItem? found, IBucketItem next, int coins, bool isAutoPlay);

    /// <summary>Reports that the player has come back to the board.</summary>
    void SendGameTabEvent(IBucketItem next, bool isSwipe, MenuTab? previous);
}
