namespace Kestrane.Tarnhold;

/// <summary>The main board, as other features see it.</summary>
public interface IGamePlayManager
{
    /// <summary>The character has arrived on a pillar: the id of the treasure that was won there.</summary>
    event Action<string>? OnFinishMoving;

    /// <summary>Raised when all features have granted what the outcome brings them.</summary>
    event Action? OnFinishedGrantingGae;

    SceneEvent OnTurnStarted { get; }
    SceneEvent OnTurnEnded { get; }

    bool IsTurnInProgress { get; }
    bool IsGrantingGaeInProgress { get; }

    /// <summary>No turn runs, and the finds of the last one are granted. A raid is part of its turn.</summary>
    bool IsBetweenTurns { get; }

    /// <summary>What lies on the pillar ahead; empty for nothing.</summary>
    string TargetCollectableId { get; }

    /// <summary>What the last turn has won; empty for nothing.</summary>
    string LastPillarCollectableId { get; }

    /// <summary>Holds back the next bridge until <see cref="Resume"/>.</summary>
    void Pause();
    void Resume();
}
