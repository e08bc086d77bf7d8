using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

// The path of pillars, and the cameras that follow it.
public sealed partial class GamePlayManager
{
    private const int TARGET_MEMBER = 1;

    [SceneData] internal PillarManager pillarManager = null!;

    [SceneData] internal Vector3 firstPillarPosition;

    /// <summary>
    /// The two cameras take turns: one shows the current pillars while the other turns to the next. Their second target is a pillar.
    /// </summary>
    [SceneData] internal VirtualCamera vcam1 = null!, vcam2 = null!;

    private PillarPath path = null!;

    /// <summary>The live camera, and the one that looks at the newest pillar and goes live next.</summary>
    private VirtualCamera currentVcam = null!, nextVcam = null!;

    /// <summary>The pillar on which the character stands; null before the first level.</summary>
    private PillarScript? currentPillar;
    private PillarScript targetPillar = null!;

    /// <summary>The place of the pillar after the target.</summary>
    private Vector3? nextPillarPosition;

    internal PillarScript Target => targetPillar;

    /// <summary>The pillar on which the character stands, or to which it walks.</summary>
    internal PillarScript? Current => currentPillar;

    /// <summary>Sets the board up for a level. If its pillars can't be loaded, nothing changes.</summary>
    public async Task SetLevel(int level)
    {
        await pillarManager.SetPillar(await GetPillarName(level));

        (currentVcam, nextVcam) = (vcam2, vcam1);
        nextPillarPosition = null;
        playerController.ResetPosition();
        roads.Reset();

        SpawnStartingPillar();
        SpawnNewPillar();
        StartRoutine(switchCams());
    }

    /// <summary>Loads the level's pillar ahead of <see cref="SetLevel"/>, which then needn't wait.</summary>
    public async Task StartLoadingCurrentPillar(int level) => pillarManager.StartLoadingCurrentPillar(await GetPillarName(level));

    private async Task<string> GetPillarName(int level)
    {
        PillarsInfo info = await Host.Assets.Load<PillarsInfo>("EnvironmentData/PillarsInfo")
            ?? throw new InvalidOperationException("There is no list of pillars.");
        return info.GetName(level);
    }

    private void SpawnStartingPillar()
    {
        currentPillar = pillarManager.SpawnNextPillar(firstPillarPosition);
        currentPillar.SetPillarState(PillarState.StraightRight);
        currentPillar.Show();
        currentPillar.IsStart();
    }

    /// <summary>Places the next target with its outcome.</summary>
    private void SpawnNewPillar()
    {
        // The first target of a level always stands to the right.
        Vector3 place = nextPillarPosition ?? path.GetNextPos(currentPillar!.Transform.Position, canTurn: false);
        Vector3 next = path.GetNextPos(place, canTurn: true);
        nextPillarPosition = next;

        targetPillar = pillarManager.SpawnNextPillar(place);
        targetPillar.SetPillarState(PillarPath.GetState(currentPillar!.GetState(), isNextUp: next.Z != place.Z));
        RenewTarget();
        nextVcam.Targets[TARGET_MEMBER] = targetPillar.Transform;
        targetPillar.Show();
    }

    /// <summary>Puts the next outcome on the target. If there is none, the default outcome lets the player go on.</summary>
    internal void RenewTarget()
    {
        try
        {
            targetItem = turns.GetNextPillarItem();
        }
        catch (Exception failure)
        {
            Host.Report("There is no outcome for the next pillar", failure);
            targetItem = turns.GetDefaultItem();
        }
    }

    /// <summary>Takes treasures that can't be won any more off the reels, which go on turning until the next bridge.</summary>
    internal void OmitLapsedTreasures() => pillarManager.Omit(slotManager.Omitted);

    /// <summary>Moves the view to the new target, one frame after that was placed.</summary>
    private IEnumerator<Wait> switchCams()
    {
        yield return Wait.Frame;
        (currentVcam, nextVcam) = (nextVcam, currentVcam);
        (currentVcam.Priority, nextVcam.Priority) = (1, 0);
    }

    /// <summary>Replaces a treasure that isn't available any more with the default outcome.</summary>
    private void ReplaceCollectableWithDefault()
    {
        if (targetItem is Collectable treasure && (!treasure.IsAvailable() || turns.TakeOverride(treasure.Id)))
            targetItem = turns.GetDefaultItem();
    }

    private float GetGap() => Vector3.Distance(currentPillar!.Transform.Position, targetPillar.Transform.Position);
    private int GetCoinsOfGap() => PillarPath.GetCoins(GetGap());
}
