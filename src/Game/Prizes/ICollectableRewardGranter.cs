using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A feature that may have something to give for a treasure that was found in a turn.</summary>
public interface ICollectableRewardGranter
{
    /// <summary>Lower ones come first: the mission bar 1, tournaments 2, trail 4, digging 5, partners 7, dice 8.</summary>
    int RewardPlace => 100;

    /// <summary>Ends when the player has seen it. At once if the treasure is none of its business.</summary>
    /// <param name="processTurnTask">The turn's call, if there was one.</param>
    Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask);
}
