using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A feature that may have something to give for a treasure that was found in a turn.</summary>
public interface ICollectableRewardGranter
{
    /// <summary>Ends when the player has seen it. At once if the treasure is none of its business.</summary>
    /// <param name="processTurnTask">The turn's call, if there was one.</param>
    Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask);
}
