using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

// From the stop of the reel to the end of a turn that was won. What it pays is still to come.
public sealed partial class GamePlayManager
{
    private async Task SlotStop(SuccessLevel successLevel)
    {
        collectableToGrant = targetCollectable;
        targetPillar.SetCollectable(collectableToGrant);
        int coins = GetCoinsOfGap();
        await turnProcessingTask;

        OnGivingCoins.Raise(coins);
        playerController.MovePlayer(targetPillar.Transform.Position, targetPillar.GetSpawnRot(), wasHit: true);
        lastRoad = currentRoad;
        OnSuccess.Raise();
        currentPillar = targetPillar;
        currentRoad!.PlaceCoins(coins, (long)turns.Bet * turns.CoinValue, (BetTypes)turns.BetType);
        SpawnNewPillar();
        StartRoutine(switchCams());
    }
}
