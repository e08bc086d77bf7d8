using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A feature that may have something to give for a treasure that was found in a turn.</summary>
public interface ICollectableRewardGranter
{
    /// <summary>Grants what the feature gives for the treasure. Completes when the player has seen it, or at once if there is nothing.</summary>
    /// <param name="processTurnTask">The turn's call, if there was one.</param>
    Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask);
}
