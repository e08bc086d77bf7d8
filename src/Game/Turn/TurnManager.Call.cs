using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The call that reports a turn to the server, and its results.</summary>
public sealed partial class TurnManager
{
    /// <summary>The seconds that a missing answer may take after the reel has stopped, before the player sees a loader.</summary>
    private const float LOADER_GRACE_SECONDS = 1f;

    /// <summary>After a slower report, the server's energy clock is behind the game's.</summary>
    private const float LATE_REPORT_SECONDS = 5f;

    /// <summary>The call of the turn that runs.</summary>
    private Task<ProcessTurnResult> savedTurnTask = Task.FromResult(default(ProcessTurnResult));

    /// <summary>See <see cref="LATE_REPORT_SECONDS"/>.</summary>
    private bool isReportedLate;

    public void SettleSoon() => settlement.SettleSoon();

    /// <summary>Takes over the server's balances now, or its whole state at the end of the running turn.</summary>
    public void Settle() => settlement.Settle();

    public Task CatchUp() => settlement.CatchUp();

    public async Task StartProcessTurn(int amount, IBucketItem? found)
    {
        if (player.IsInTutorial)
        {
            energyManager.EndTurn(isReportedLate: false);
            return;
        }

        IsPaying = found is Collectable;
        savedTurnTask = found switch
        {
            null => ProcessTurn(0, null, 0, null),
            IPlayedItem played => ProcessTurn(0, played.ReportedId, 0, null),
            _ => ProcessTurn(amount, found.Id, 1, Currencies.COINS)
        };
        bucketManager.Follow(savedTurnTask);
        settlement.BeginReport(savedTurnTask);

        double start = host.Clock.RealTime;
        try
        {
            await savedTurnTask;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            settlement.Doubt();
            host.Scenes.Find<GameManager>()?.SendEvent("ProcessTurn_exception", failure.ToString());
            host.Report("The server doesn't know of a turn", failure);
            if (failure is TolvikException { error: TolvikErrorCode.Unanswered })
                router.popUps.Open(TurnLostLayout.ID).Forget("Telling that a turn isn't counted yet");
        }
        finally
        {
            isReportedLate = host.Clock.RealTime - start > LATE_REPORT_SECONDS;
            if (!IsPaying)
                energyManager.EndTurn(isReportedLate);
        }

        if (found == null)
            await CatchUp();
    }

    public async Task EndProcessTurn(int amount, Collectable collectableToGrant, Task answer)
    {
        await router.popUps.WithLoader(() => answer, LOADER_GRACE_SECONDS);

        int coinValue = CoinValue;
        long coins = TurnCoins.Won(amount, coinValue, Bet);
        player.GiveCoins(coins);
        router.topPanel.coins.IncreaseValue(coins, coinValue);
        collectableManager.ProcessCollectable(collectableToGrant, savedTurnTask);
    }

    public long FoundCollectable(Collectable collectable)
    {
        IsPaying = false;
        int countedBet = savedTurnTask.IsCompletedSuccessfully ? savedTurnTask.GetAwaiter().GetResult().bet ?? Bet : 0;
        long won = collectableManager.FoundCollectable(collectable, Bet, countedBet);
        energyManager.EndTurn(isReportedLate);
        return won;
    }

    private async Task<ProcessTurnResult> ProcessTurn(int amount, string? collectableId, int collectableAmount, string? vcId)
    {
        // Wait for a running reset: its outcomes wouldn't match the one that this turn adds.
        Task outcomes = bucketManager.WaitForReset();

        // By the time of a late answer, the next turn may have another bet.
        int bet = Bet;
        long steps = player.GetSteps();
        ProcessTurnResult result = await client.ProcessTurn(
            [new() { ["itemId"] = collectableId, ["amount"] = collectableAmount }], vcId, amount, bet, player.GetPlayFabId(),
            Catalog.VERSION, player.IsInLiteMode ? liteModeBucketId : pillarBucketId, player.IsInValidatedTutorial, steps,
            (int)(host.Clock.RealTime - turnStart), outcomes);

        if (result.steps is { } left)
            host.Note($"After the bet the server had {left} steps and the game {steps}, so the game follows it");

        // Both may have no steps left, and yet the server pays fewer coins for a part of the bet.
        if (result.steps != null || result.bet != null || result.found != null || result.is_raid_settled)
            settlement.Doubt();
        if ((result.bet ?? bet) is > 0 and var paid)
            playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.BET, paid));
        OnAnswered?.Invoke(result);
        if (collectableId != null)
            bucketManager.Reveal();
        bucketManager.SetNextItem(result.next_items ?? []);
        bucketManager.SetOverrides(result.overrides);
        return result;
    }
}
