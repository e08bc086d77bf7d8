using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A pillar of the path, with a reel that shows its outcome.</summary>
public sealed class PillarScript : Component
{
    private const string NOTHING = "empty_collectable";
    private const float SECONDS_UNTIL_START = 1f;

    /// <summary>The place where bridges begin. It turns with <see cref="spawn"/>.</summary>
    [SceneData] internal Transform spawnPos = null!;
    [SceneData] internal Transform spawn = null!;
    [SceneData] internal Slot slot = null!;

    [SceneData] internal RaidedNeighbour neighbour = null!;

    /// <summary>Detects the character's arrival.</summary>
    [SceneData] internal Collider entrance = null!;

    public readonly SceneEvent OnActivate = new(), OnIsStart = new(), OnPlayerEnter = new();
    public readonly SceneEvent OnHit = new(), OnHitGood = new(), OnHitGreat = new(), OnHitPerfect = new();
    public readonly SceneEvent OnHitBeforeAutoPlayAvailable = new(), OnHitPerfectWhileAutoPlayOn = new();
    public readonly SceneEvent OnStartSpinning = new(), OnSlotFinish = new(), OnCollectableHit = new(), OnGrantCollectable = new();
    public readonly SceneEvent OnStealHit = new(), OnAttackHit = new();

    /// <summary>Raised when the pillar's treasure gives points for an event's bar.</summary>
    public readonly SceneEvent OnGrantGae = new();

    private PillarState state;

    public override void Created()
    {
        base.Created();
        slot.OnFinish.Add(OnSlotFinish.Raise);
        entrance.OnEnter.Add(Enter);
    }

    public override void Enabled()
    {
        base.Enabled();
        OnActivate.Raise();
    }

    public void SetPillarState(PillarState state)
    {
        this.state = state;
        slot.Show();
        RotateSpawn(state is PillarState.StraightRight or PillarState.CornerRight ? 0f : -90f);

        // The neighbour faces the approaching character.
        neighbour.Transform.LocalAngles = new Vector3(0f, state is PillarState.StraightRight or PillarState.CornerUp ? -110f : -160f, 0f);
    }

    public PillarState GetState() => state;
    public void RotateSpawn(float angle) => spawn.Angles = new Vector3(0f, angle, 0f);
    public Vector3 GetSpawnPos() => spawnPos.Position;
    public Vector3 GetSpawnRot() => spawn.Angles;

    /// <summary>Shows the pillar as the start of a level. Nothing can be won on it, so it has no reel.</summary>
    public void IsStart()
    {
        slot.Hide();
        StartRoutine(BeginLevel());
    }

    public void ShowScore(SuccessLevel successLevel, bool isAutoBet, bool isBuildPerfect)
    {
        OnHit.Raise();
        SceneEvent? grade = successLevel switch
        {
            SuccessLevel.Good => OnHitGood,
            SuccessLevel.Great => OnHitGreat,
            SuccessLevel.Perfect when !isAutoBet => OnHitBeforeAutoPlayAvailable,
            SuccessLevel.Perfect when isBuildPerfect => OnHitPerfectWhileAutoPlayOn,
            SuccessLevel.Perfect => OnHitPerfect,
            _ => null
        };
        grade?.Raise();
    }

    public void StartSpinning(
        string collectableId, IReadOnlyCollection<string> inactiveCollectables, float time, float ratio, IReadOnlyCollection<string> openFx)
    {
        OnStartSpinning.Raise();
        slot.Render(collectableId, inactiveCollectables, time, ratio, openFx);
    }

    /// <summary>Shows the outcome on which the reel has stopped.</summary>
    public void SetCollectable(Collectable? collectable)
    {
        if (collectable != null && collectable.Id != NOTHING)
            OnCollectableHit.Raise();
    }

    public void GrantCollectable(string collectableId) => OnGrantCollectable.Raise();
    public void Collect(long amount) => slot.Collect(amount);

    /// <summary>Starts the raid that lies on this pillar.</summary>
    /// <param name="opponentModel">The neighbour's animal.</param>
    public void StartSocial(bool isSteal, string opponentModel)
    {
        neighbour.Come(opponentModel).Forget("Showing the raided neighbour");
        (isSteal ? OnStealHit : OnAttackHit).Raise();
    }

    /// <summary>Removes the neighbour before the pillar is reused elsewhere.</summary>
    public void ResetSocial() => neighbour.Leave();

    private IEnumerator<Wait> BeginLevel()
    {
        yield return Wait.Seconds(SECONDS_UNTIL_START);
        OnIsStart.Raise();
    }

    private void Enter(Collider other)
    {
        if (!other.SceneObject.Name.Contains("Player", StringComparison.Ordinal))
            return;

        OnPlayerEnter.Raise();
        neighbour.Greet();
    }
}
