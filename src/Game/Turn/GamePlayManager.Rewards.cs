using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

// From the stop of the reel to the end of a turn that was won.
public sealed partial class GamePlayManager
{
    /// <summary>Seconds that the character looks at what it has won, at least.</summary>
    [SceneData] internal float delayBeforeRun;

    /// <summary>What the last turn has won. Missing when it was something to play.</summary>
    private Collectable? collectableToGrant;

    public string LastPillarCollectableId => collectableToGrant?.Id ?? "";

    private async Task SlotStop(SuccessLevel successLevel)
    {
        if (IsBabySteps)
            OnSuccessBabySteps.Raise();

        if (targetItem is IPlayedItem played)
        {
            await Play(played, successLevel);
            return;
        }

        var found = (Collectable)targetItem!;
        int coins = GetCoinsOfGap();
        collectableToGrant = found;
        targetPillar.SetCollectable(found);
        try
        {
            await Task.WhenAll(turns.EndProcessTurn(coins, found, turnProcessingTask), Clock.Delay(delayBeforeRun, UntilDestroyed));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The bridge has held: whatever went wrong with the prize, the way goes on.
            Host.Report("Paying out a turn failed", failure);
        }

        OnGivingCoins.Raise(coins);
        GoOn(successLevel, found, coins);
    }

    /// <summary>The character waits before the pillar. Such a turn brings no coins of its own.</summary>
    private async Task Play(IPlayedItem played, SuccessLevel successLevel)
    {
        collectableToGrant = null;
        try
        {
            await turnProcessingTask;
            await played.Play();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report($"Playing {played.Name} failed", failure);
        }

        GoOn(successLevel, played, coins: 0);
    }

    private void GoOn(SuccessLevel successLevel, IBucketItem found, int coins)
    {
        playerController.MovePlayer(targetPillar.Transform.Position, targetPillar.GetSpawnRot(), wasHit: true);
        OnSuccess.Raise();
        currentPillar = targetPillar;
        if (coins > 0)
            currentRoad!.PlaceCoins(coins, (long)turns.Bet * turns.CoinValue, (BetTypes)turns.BetType);

        SpawnNewPillar();
        StartRoutine(switchCams());
        turns.SendStepEvent(successLevel, found, targetItem!, coins, isAutoBet && isBuildPerfect);
    }

    private void AlmostArrive()
    {
        if (collectableToGrant == null)
        {
            // What was played has been paid already. Only its picture is still there.
            currentPillar!.Collect(0);
            return;
        }

        currentPillar!.GrantCollectable(collectableToGrant.Id);
        currentPillar.Collect(turns.FoundCollectable(collectableToGrant));
    }

    private void Arrive()
    {
        OnFinishMoving.Raise(LastPillarCollectableId);
        EndWalk().Forget("Ending a turn");
    }

    private async Task EndWalk()
    {
        await turns.CatchUp();
        StartRoutine(resetCurrentRoad(jumpingAnimationDelay));
    }
}
