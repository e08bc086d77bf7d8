namespace Kestrane.Tarnhold;

/// <summary>The main board, as other features see it.</summary>
public interface IGamePlayManager
{
    /// <summary>Raised when the character has arrived on a pillar, with the id of the treasure that was won there.</summary>
    event Action<string>? OnFinishMoving;

    /// <summary>Raised when all features have granted what the outcome brings them.</summary>
    event Action? OnFinishedGrantingGae;

    SceneEvent OnTurnStarted { get; }
    SceneEvent OnTurnEnded { get; }

    bool IsTurnInProgress { get; }
    bool IsGrantingGaeInProgress { get; }

    /// <summary>No turn is running, and the rewards of the last one have been granted. A raid is part of its turn.</summary>
    bool IsBetweenTurns { get; }

    /// <summary>The id of the treasure on the next pillar; empty for none.</summary>
    string TargetCollectableId { get; }

    /// <summary>The id of the treasure that the last turn has won; empty for none.</summary>
    string LastPillarCollectableId { get; }

    /// <summary>Holds back the next bridge until <see cref="Resume"/>.</summary>
    void Pause();
    void Resume();
}
