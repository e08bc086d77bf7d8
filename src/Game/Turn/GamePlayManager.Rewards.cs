using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

// The last part of a won turn, from the stop of the reel on.
public sealed partial class GamePlayManager
{
    /// <summary>The minimum time in seconds for which the character looks at what it has won.</summary>
    [SceneData] internal float delayBeforeRun;

    /// <summary>The treasure that the last turn has won. Null if its outcome was played, such as a raid.</summary>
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
            // The bridge has held, so the character walks on even if paying out the prize has failed.
            Host.Report("Paying out a turn failed", failure);
        }

        OnGivingCoins.Raise(coins);
        GoOn(successLevel, found, coins);
    }

    /// <summary>Plays an outcome such as a raid, while the character waits before the pillar. Such a turn brings no coins for the bridge.</summary>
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
            // A played outcome has been paid already, and only its picture is left to collect.
            currentPillar!.Collect(0);
            return;
        }

        currentPillar!.GrantCollectable(collectableToGrant.Id);
        currentPillar.Collect(turns.FoundCollectable(collectableToGrant));
    }

    private void Arrive()
    {
        if (IsBabySteps)
            playerController.TriggerBabystep(true);
        OnFinishMoving.Raise(LastPillarCollectableId);
        EndWalk().Forget("Ending a turn");
    }

    private async Task EndWalk()
    {
        await turns.CatchUp();
        StartRoutine(resetCurrentRoad(jumpingAnimationDelay));
    }
}
