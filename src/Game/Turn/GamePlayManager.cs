using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Runs the main board: the character stands on one pillar, the player builds a bridge to the next. There is one in the game's
/// scene, on the object tagged "GamePlayManager".
/// </summary>
public sealed partial class GamePlayManager : Component, IGamePlayManager
{
    /// <summary>Seconds between the arrival on a pillar and the end of the turn.</summary>
    [SceneData] internal float jumpingAnimationDelay;

    /// <summary>Seconds until the game shows what it has to say after the start.</summary>
    [SceneData] internal float gameStartDelay;

    public readonly SceneEvent OnGameStart = new(), OnSuccess = new(), OnFail = new(), OnRevive = new();
    public readonly SceneEvent OnHitGood = new(), OnHitGreat = new();

    /// <summary>Whether it was built by auto-play.</summary>
    public readonly SceneEvent<bool> OnHitPerfect = new();

    /// <summary>Coins of the gap, as the character sets off over the bridge.</summary>
    public readonly SceneEvent<int> OnGivingCoins = new();

    private ITurnManager turns = null!;
    private SlotManager slotManager = null!;
    private GamePlayRewardsSequenceManager? rewardsSequence;

    /// <summary>On the target pillar.</summary>
    internal Collectable? targetCollectable;

    /// <summary>What the last turn has won.</summary>
    internal Collectable? collectableToGrant;

    public event Action<string>? OnFinishMoving;
    public event Action? OnFinishedGrantingGae;

    public SceneEvent OnTurnStarted { get; } = new();
    public SceneEvent OnTurnEnded { get; } = new();
    public bool IsTurnInProgress { get; private set; }
    public bool IsGrantingGaeInProgress { get; private set; }

    /// <summary>Presses and releases are ignored, and no bridge begins.</summary>
    public bool IsPaused { get; private set; }
    public string TargetCollectableId => targetCollectable?.Id ?? "";
    public string LastPillarCollectableId => collectableToGrant?.Id ?? "";

    /// <summary>Before the first level is set up.</summary>
    public void Init(ITurnManager turnManager, SlotManager slotManager, GamePlayRewardsSequenceManager gamePlayRewardsSequenceManager)
    {
        turns = turnManager;
        this.slotManager = slotManager;
        rewardsSequence = gamePlayRewardsSequenceManager;
        rewardsSequence.OnGaeEventsFlowStarted += GaeEventsFlowStarted;
        rewardsSequence.OnGaeEventsFlowFinished += GaeEventsFlowFinished;
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    public override void Destroyed()
    {
        base.Destroyed();
        rewardsSequence?.OnGaeEventsFlowStarted -= GaeEventsFlowStarted;
        rewardsSequence?.OnGaeEventsFlowFinished -= GaeEventsFlowFinished;
    }

    /// <summary>The character has reached the pillar that it was sent to.</summary>
    private void Arrive() => OnFinishMoving?.Invoke(LastPillarCollectableId);

    private void GaeEventsFlowStarted()
    {
        IsGrantingGaeInProgress = true;
        Pause();
    }

    private void GaeEventsFlowFinished()
    {
        IsGrantingGaeInProgress = false;
        Resume();
        OnFinishedGrantingGae?.Invoke();
    }
}
