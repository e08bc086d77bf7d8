using Kestrane.Ombrix;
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

    /// <summary>Seconds between the start of the scene and the moment from which the board takes presses.</summary>
    [SceneData] internal float gameStartDelay;

    public readonly SceneEvent OnGameStart = new(), OnSuccess = new(), OnFail = new(), OnRevive = new();
    public readonly SceneEvent OnHitGood = new(), OnHitGreat = new();

    /// <summary>Raised for a failed bridge: it reaches beyond the pillar, ends just before it, or ends long before it.</summary>
    public readonly SceneEvent OnPassed = new(), OnNearlyReached = new(), OnFellShort = new();

    /// <summary>Raised when the reel of a first lesson has stopped. The player pays for the lesson only then.</summary>
    public readonly SceneEvent OnSuccessBabySteps = new();

    /// <summary>Raised with whether auto-play has built the bridge.</summary>
    public readonly SceneEvent<bool> OnHitPerfect = new();

    /// <summary>Raised with the coins for the bridge when the character sets off over it.</summary>
    public readonly SceneEvent<int> OnGivingCoins = new();

    private ITurnManager turns = null!;
    private SlotManager slotManager = null!;
    private GamePlayRewardsSequenceManager? rewardsSequence;

    private IBucketItem? targetItem;

    public event Action<string>? OnFinishMoving;
    public event Action? OnFinishedGrantingGae;

    public SceneEvent OnTurnStarted { get; } = new();
    public SceneEvent OnTurnEnded { get; } = new();
    public bool IsTurnInProgress { get; private set; }

    /// <summary>See <see cref="SetBabyStep"/>.</summary>
    public bool IsBabySteps { get; private set; }
    public bool IsGrantingGaeInProgress { get; private set; }
    public bool IsBetweenTurns => !IsTurnInProgress && !IsGrantingGaeInProgress;

    /// <summary>While the board is paused, presses are ignored, releases wait, and no bridge begins.</summary>
    public bool IsPaused { get; private set; }
    public string TargetCollectableId => (targetItem as Collectable)?.Id ?? "";

    public override void Created()
    {
        base.Created();
        path = new PillarPath(Luck);
        roads = new RoadStock(MakeRoad);
        successByDistance[perfectDistance] = SuccessLevel.Perfect;
        successByDistance[greatDistance] = SuccessLevel.Great;
        successByDistance[goodDistance] = SuccessLevel.Good;
        playerController.OnAlmostFinishMoving.Add(AlmostArrive);
        playerController.OnFinishMoving.Add(Arrive);
        playerController.OnFallDown.Add(BeginRevival);
    }

    /// <summary>Call this before the first level is set up.</summary>
    public void Init(ITurnManager turnManager, SlotManager slotManager, GamePlayRewardsSequenceManager gamePlayRewardsSequenceManager)
    {
        turns = turnManager;
        this.slotManager = slotManager;
        rewardsSequence = gamePlayRewardsSequenceManager;
        rewardsSequence.OnGaeEventsFlowStarted += GaeEventsFlowStarted;
        rewardsSequence.OnGaeEventsFlowFinished += GaeEventsFlowFinished;
    }

    /// <summary>Makes the board playable.</summary>
    public void OnSceneLoaded(Router router)
    {
        router.menuTabs.OnTabSelected.Add(OnMenuTabSelected);
        router.menuTabs.OnTabSwitchClick.Add((selected, previous) => OnTabSwitch(selected, previous, isSwipe: false));
        router.menuTabs.OnTabSwitchSwipe.Add((selected, previous) => OnTabSwitch(selected, previous, isSwipe: true));
        OnGameStart.Raise();
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;

    public override void Destroyed()
    {
        base.Destroyed();
        rewardsSequence?.OnGaeEventsFlowStarted -= GaeEventsFlowStarted;
        rewardsSequence?.OnGaeEventsFlowFinished -= GaeEventsFlowFinished;
    }

    private void OnMenuTabSelected(MenuTab tab) => IsPaused = tab.id == MenuTabConstants.ISLAND_TAB_NAME;

    private void OnTabSwitch(MenuTab selected, MenuTab? previous, bool isSwipe)
    {
        if (selected.id == MenuTabConstants.GAME_TAB_NAME && targetItem != null)
            turns.SendGameTabEvent(targetItem, isSwipe, previous);
    }

    private void GaeEventsFlowStarted()
    {
        IsGrantingGaeInProgress = true;
        Pause();
    }

    private void GaeEventsFlowFinished()
    {
        IsGrantingGaeInProgress = false;
        Resume();
        OnFinishedGrantingGae.Raise();
    }
}
