using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What turns cost and bring. The board asks, and shows it.</summary>
public interface ITurnManager
{
    /// <summary>The bet of the turn that runs, or of the last one.</summary>
    int Bet { get; }
    BetType BetType { get; }

    /// <summary>What one coin of a bridge is worth now, at a bet of 1.</summary>
    int CoinValue { get; }

    /// <summary>What the next pillar holds.</summary>
    IBucketItem GetNextPillarItem();

    /// <summary>What a pillar holds when it has nothing better.</summary>
    Collectable GetDefaultItem();

    /// <summary>Whether that treasure was taken back; asked once, when its pillar was hit.</summary>
    bool ItemWasOverride(string collectableId);

    /// <summary>Reports a turn; ends with the answer. Only a lost turn passes on a failure.</summary>
    /// <param name="amount">Coins of the gap.</param>
    /// <param name="collectableToGrant">What the pillar holds; nothing when the bridge has failed.</param>
    Task StartProcessTurn(int amount, Collectable? collectableToGrant);
}
