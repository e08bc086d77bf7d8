using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

// The first part of a turn, from the press of the button to the grade: the bridge grows, is released, tips over, and hits or misses the pillar.
public sealed partial class GamePlayManager
{
    private const string PILLAR_LAYER = "pillar";
    private const float RAY_START = 1f;
    private const float RAY_LENGTH = 10f;

    [SceneData] internal ILayout<RoadObjectScript> SpawnObject = null!;
    [SceneData] internal PlayerController playerController = null!;
    [SceneData] internal SoundSource releaseSound = null!;

    /// <summary>How much longer a bridge can grow than the distance to the pillar's middle.</summary>
    [SceneData] internal float bridgeLengthOffset;

    /// <summary>The largest distances between the bridge's tip and the pillar's middle that give each grade.</summary>
    [SceneData] internal float perfectDistance, greatDistance, goodDistance;

    /// <summary>If a failed bridge ends at most this far before the pillar's middle, the player is told that it was close.</summary>
    [SceneData] internal float closeDistance;

    /// <summary>Seconds for which a fall, and a failed first lesson, stay visible.</summary>
    [SceneData] internal float reviveDelay, timeToShowBabyStepFail = 0.6f;

    private readonly SortedDictionary<float, SuccessLevel> successByDistance = [];
    private RoadStock roads = null!;
    private RoadObjectScript? currentRoad;

    /// <summary>A press and a release that the next frame handles.</summary>
    private bool startBridge, releaseBridge;

    /// <summary>The bridge has stopped growing, and the rest of the turn runs by itself.</summary>
    private bool moveCar;
    private bool isAutoBet;
    private bool isBuildPerfect;
    private float speedMultiplier = 1f;

    /// <summary>The report of a turn that was won.</summary>
    private Task turnProcessingTask = Task.CompletedTask;

    /// <summary>Raised in each frame of the first lessons in which the bridge has its full length and the player still holds the button.</summary>
    public event Action? OnRoadOnMaxLength;

    /// <summary>Raised after a failed first lesson, when the next try can begin.</summary>
    public event Action? OnBridgeReady;

    public event Action? OnBridgePieceBuilt;

    /// <summary>Raised when a bridge has fallen into place, before its success is decided.</summary>
    public event Action? OnBridgeDropped;

    /// <param name="isAutoBet">Whether the player has auto-play.</param>
    /// <param name="isBuildPerfect">Whether auto-play builds the bridge, which then stops by itself at the pillar's middle.</param>
    public void StartBridge(bool isAutoBet, bool isBuildPerfect, float speedMultiplier)
    {
        if (currentPillar == null || IsTurnInProgress || IsPaused)
            return;

        IsTurnInProgress = true;
        this.isAutoBet = isAutoBet;
        this.isBuildPerfect = isBuildPerfect;
        this.speedMultiplier = speedMultiplier;
        startBridge = true;
        releaseBridge = false;
        OnTurnStarted.Raise();
        if (IsBabySteps)
            playerController.TriggerBabystep(false);
    }

    /// <summary>Releases the bridge. While the board is paused, the release waits.</summary>
    public void ReleaseBridge() => releaseBridge = IsTurnInProgress && !moveCar;

    /// <summary>Sets whether the player is in the first lessons, in which a bridge that is too short costs nothing.</summary>
    public void SetBabyStep(bool isBabySteps)
    {
        IsBabySteps = isBabySteps;
        playerController.TriggerBabystep(isBabySteps);
    }

    public override void Update(float deltaTime)
    {
        if (currentPillar == null || moveCar || IsPaused)
            return;

        if (startBridge)
        {
            startBridge = false;
            BuildRoad(currentPillar);
        }

        if (releaseBridge && currentRoad != null)
        {
            releaseBridge = false;
            bool isTooShort = IsBabySteps && GetGap() - currentRoad.Length > goodDistance;
            currentRoad.StopBuild(isTooShort);
            if (isTooShort)
                OnBridgeFailBabyStep();
        }
    }

    private void BuildRoad(PillarScript from)
    {
        currentRoad = SpawnRoad(from.GetSpawnPos(), from.GetSpawnRot().Y);
        currentRoad.speedMultiplier = speedMultiplier;
        playerController.speedMultiplier = speedMultiplier;
        float maximum = isBuildPerfect
            ? GetWayFromSpawn(from)
            : GetGap() + (IsBabySteps ? -bridgeLengthOffset : bridgeLengthOffset);
        currentRoad.Build(maximum, IsBabySteps);
        playerController.OnStartAiming.Raise();
    }

    private float GetWayFromSpawn(PillarScript from) => Vector3.Distance(from.GetSpawnPos(), targetPillar.Transform.Position);

    /// <summary>Places an upright bridge, turned in the direction that the pillar gives.</summary>
    private RoadObjectScript SpawnRoad(Vector3 position, float yaw)
    {
        RoadObjectScript road = roads.Take();
        road.Transform.Position = position;
        road.Transform.LocalAngles = new Vector3(0f, yaw, 90f);
        return road;
    }

    /// <summary>The space bar may let go when the board has had its step of the frame, and the bridge hasn't.</summary>
    private void TellFullLength()
    {
        if (!releaseBridge)
            OnRoadOnMaxLength.Raise();
    }

    private RoadObjectScript MakeRoad()
    {
        RoadObjectScript road = this.Add(SpawnObject);
        road.OnMaxLength += TellFullLength;
        road.OnPieceBuilt.Add(() => OnBridgePieceBuilt.Raise());
        road.OnBridgeStop.Add(OnBridgeStop);
        road.OnBridgeDroped.Add(OnBridgeDroped);
        road.OnCoinCollected.Add(playerController.OnCoinCollected.Raise);
        return road;
    }

    private void OnBridgeStop()
    {
        releaseBridge = false;
        moveCar = true;
        releaseSound.Play();
        playerController.OnFinishAiming.Raise();
    }

    private void OnBridgeDroped()
    {
        OnBridgeDropped.Raise();
        Vector3 tip = currentRoad!.GetRoadEdgePosition();
        if (IsOnTarget(tip))
            OnBridgeSuccess(GetSuccessLevel(tip, targetPillar.Transform.Position));
        else
            OnBridgeFail(tip).Forget("Failing a bridge");
    }

    /// <summary>Returns whether the tip lies on the target. The pillar below the character is just as near, but doesn't count.</summary>
    private bool IsOnTarget(Vector3 tip)
    {
        RayHit? hit = Host.Physics.Cast(tip + RAY_START * Vector3.UnitY, -Vector3.UnitY, RAY_LENGTH, PILLAR_LAYER);
        return hit?.Collider.SceneObject.GetAbove<PillarScript>() == targetPillar;
    }

    private SuccessLevel GetSuccessLevel(Vector3 hitPosition, Vector3 perfectPosition)
    {
        float distance = GetDistance(hitPosition, perfectPosition);
        foreach ((float radius, SuccessLevel level) in successByDistance)
            if (distance <= radius)
                return level;

        return SuccessLevel.Good;
    }

    private static float GetDistance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    private void ShowScore(SuccessLevel successLevel)
    {
        if (successLevel == SuccessLevel.Perfect)
            OnHitPerfect.Raise(isBuildPerfect);
        else
            (successLevel == SuccessLevel.Great ? OnHitGreat : OnHitGood).Raise();

        targetPillar.ShowScore(successLevel, isAutoBet, isBuildPerfect);
    }

    private void OnBridgeSuccess(SuccessLevel successLevel)
    {
        ShowScore(successLevel);
        ReplaceCollectableWithDefault();
        turnProcessingTask = turns.StartProcessTurn(GetCoinsOfGap(), targetItem);

        PillarScript pillar = targetPillar;
        pillar.OnSlotFinish.Add(StopSlot);
        pillar.StartSpinning(
            targetItem!.Name, slotManager.Omitted, slotManager.SpinTime / speedMultiplier,
            speedMultiplier > 1f ? 0f : slotManager.SlowSpinratio, slotManager.OpenFx);

        void StopSlot()
        {
            pillar.OnSlotFinish.Remove(StopSlot);
            SlotStop(successLevel).Forget("Ending a turn");
        }
    }

    private async Task OnBridgeFail(Vector3 tip)
    {
        OnFail.Raise();
        Vector3 start = currentPillar!.GetSpawnPos(), target = targetPillar.Transform.Position;
        bool isTooLong = GetDistance(start, tip) > GetDistance(start, target);
        if (isTooLong)
            OnPassed.Raise();
        else if (GetDistance(tip, target) <= closeDistance)
            OnNearlyReached.Raise();
        else
            OnFellShort.Raise();

        await turns.StartProcessTurn(0, null);

        playerController.MovePlayer(tip, Vector3.Zero, wasHit: false);
        currentRoad!.Fail(isOverShoot: isTooLong);
        turns.SendStepEvent(SuccessLevel.Fail, null, targetItem!, 0, isAutoBet && isBuildPerfect);
    }

    private void OnBridgeFailBabyStep()
    {
        currentRoad!.Fail(isOverShoot: true);
        OnFail.Raise();
        turns.SendStepEvent(SuccessLevel.BabyStepFail, null, targetItem!, 0, isAutoPlay: false);
        StartRoutine(ShowBabyStepFail());
    }

    private IEnumerator<Wait> ShowBabyStepFail()
    {
        yield return Wait.Seconds(timeToShowBabyStepFail);
        OnBridgeReady.Raise();
        roads.TakeBack(currentRoad);
        playerController.TriggerBabystep(true);
        yield return Wait.For(resetCurrentRoad(0f));
    }

    /// <summary>Called when the character has fallen.</summary>
    private void BeginRevival() => StartRoutine(RevivePlayer(reviveDelay));

    private IEnumerator<Wait> RevivePlayer(float delay)
    {
        yield return Wait.Seconds(delay);
        roads.TakeBack(currentRoad);
        playerController.Revive(currentPillar!.Transform.Position);
        if (IsBabySteps)
            playerController.TriggerBabystep(true);

        OnRevive.Raise();
        EndTurn();
    }

    private IEnumerator<Wait> resetCurrentRoad(float delay)
    {
        yield return Wait.Seconds(delay);
        EndTurn();
    }

    private void EndTurn()
    {
        currentRoad = null;
        moveCar = false;
        IsTurnInProgress = false;
        OnTurnEnded.Raise();
    }
}
