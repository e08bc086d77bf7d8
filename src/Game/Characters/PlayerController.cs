namespace Kestrane.Ombrix;

/// <summary>Moves the player's character on the board, and passes its events on to the model, which animates them.</summary>
public sealed class PlayerController : Component
{
    private const float ARRIVED = 0.001f;

    /// <summary>The speeds in metres and degrees per second.</summary>
    [SceneData] internal float moveSpeed, rotationSpeed;

    /// <summary>The part that turns in the direction of the walk.</summary>
    [SceneData] internal Transform rotatables = null!;

    public readonly SceneEvent OnStartAiming = new(), OnFinishAiming = new(), OnStartMoving = new(), OnFinishMoving = new();

    /// <summary>Raised shortly before a pillar, and shortly before the end of a bridge that misses it.</summary>
    public readonly SceneEvent OnAlmostFinishMoving = new(), OnAlmostFinishMovingFail = new();
    public readonly SceneEvent OnHitGood = new(), OnHitGreat = new(), OnHitPerfect = new();
    public readonly SceneEvent OnFallDown = new(), OnFallDownLeft = new(), OnFallDownRight = new(), OnRevive = new();
    public readonly SceneEvent OnCoinCollected = new(), OnLevelComplete = new();
    public readonly SceneEvent OnBabyStep = new(), OnBabyStepClose = new();

    private readonly List<(SceneEvent From, Action To)> forwarded = [];
    private Character? character;
    private Vector3 startPosition, targetPosition, targetRotation;
    private double startTime;
    private float height, journeyLength;
    private bool wasHit;
    private bool almostDone = true;
    private bool onMoveComplete = true;
    private bool isBabyStepOn;

    public float speedMultiplier { get; set; } = 1f;

    public override void Created()
    {
        base.Created();
        targetPosition = Transform.Position;
        height = targetPosition.Y;
        OnAlmostFinishMoving.Add(RotatePlayer);
    }

    /// <summary>Walks to a place at the character's own height.</summary>
    /// <param name="rotation">The direction of the next bridge, in which the character turns on arrival.</param>
    /// <param name="wasHit">Whether the bridge has reached a pillar; if not, the character falls.</param>
    public void MovePlayer(Vector3 position, Vector3 rotation, bool wasHit)
    {
        startPosition = Transform.Position;
        targetPosition = position with { Y = startPosition.Y };
        targetRotation = rotation;
        this.wasHit = wasHit;
        journeyLength = Vector3.Distance(startPosition, position);
        startTime = Clock.GameTime;
        almostDone = onMoveComplete = false;
        OnStartMoving.Raise();
    }

    public override void Update(float deltaTime)
    {
        if (Vector3.Distance(Transform.Position, targetPosition) >= ARRIVED)
        {
            float share = (float)Math.Clamp((Clock.GameTime - startTime) * moveSpeed * speedMultiplier / journeyLength, 0, 1);
            Transform.Position = Vector3.Lerp(startPosition, targetPosition, share);
        }
        else if (!onMoveComplete)
        {
            OnMoveComplete();
        }

        if (!almostDone)
            LookAhead();
    }

    /// <summary>Puts the character back on its pillar after a fall.</summary>
    public void Revive(Vector3 position)
    {
        Transform.Position = targetPosition = position with { Y = height };
        OnRevive.Raise();
    }

    /// <summary>Puts the character at the start of the level.</summary>
    public void ResetPosition()
    {
        Transform.Position = targetPosition = new Vector3(0f, Transform.Position.Y, 0f);
        targetRotation = rotatables.LocalAngles = new Vector3(0f, 90f, 0f);
    }

    /// <summary>Plays the character's animation for the beginning of a raid.</summary>
    public void StartSocial()
    {
        if (character.Exists())
            character.OnSocialStart.Raise();
    }

    /// <summary>Switches the first lessons on or off, in which a bridge that is too short costs nothing.</summary>
    public void TriggerBabystep(bool isActive)
    {
        if (isActive)
            OnBabyStep.Raise();
        else if (isBabyStepOn)
            OnBabyStepClose.Raise();

        isBabyStepOn = isActive;
    }

    public void SetCharacter(Character character)
    {
        foreach ((SceneEvent from, Action to) in forwarded)
            from.Remove(to);

        this.character = character;
        forwarded.Clear();
        forwarded.AddRange(
        [
            (OnStartAiming, character.OnStartAiming.Raise), (OnFinishAiming, character.OnFinishAiming.Raise),
            (OnStartMoving, character.OnStartMoving.Raise), (OnFinishMoving, character.OnFinishMoving.Raise),
            (OnAlmostFinishMoving, character.OnAlmostFinishMoving.Raise),
            (OnAlmostFinishMovingFail, character.OnAlmostFinishMovingFail.Raise),
            (OnHitGood, character.OnHitGood.Raise), (OnHitGreat, character.OnHitGreat.Raise),
            (OnHitPerfect, character.OnHitPerfect.Raise), (OnFallDown, character.OnFallDown.Raise),
            (OnFallDownLeft, character.OnFallDownLeft.Raise), (OnFallDownRight, character.OnFallDownRight.Raise),
            (OnRevive, character.OnRevive.Raise), (OnCoinCollected, character.OnCoinCollected.Raise),
            (OnLevelComplete, character.OnLevelComplete.Raise), (OnLevelComplete, ResetPosition)
        ]);
        foreach ((SceneEvent from, Action to) in forwarded)
            from.Add(to);
    }

    private void LookAhead()
    {
        float left = Vector3.Distance(Transform.Position, targetPosition);
        float near = (wasHit ? character?.almostDoneDistance : character?.almostFallDistance) ?? 0f;
        if (left > near)
            return;

        almostDone = true;
        (wasHit ? OnAlmostFinishMoving : OnAlmostFinishMovingFail).Raise();
    }

    private void OnMoveComplete()
    {
        onMoveComplete = true;
        if (wasHit)
        {
            OnFinishMoving.Raise();
            return;
        }

        (rotatables.Rotation.Y == 0f ? OnFallDownLeft : OnFallDownRight).Raise();
        OnFallDown.Raise();
    }

    private void RotatePlayer()
    {
        Vector3 goal = targetRotation + new Vector3(0f, 90f, 0f);
        float way = MathF.Abs(rotatables.LocalAngles.Y - goal.Y);
        _ = rotatables.TurnTo(goal, way / (rotationSpeed * speedMultiplier), Curve.InSine);
    }
}
