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

    /// <summary>Seconds until the next attempt to read the server's state.</summary>
    private const float SECONDS_BETWEEN_TRIES = 20f;

    /// <summary>How long a turn waits for the points of the events. Later ones are taken over between two other turns.</summary>
    private const float LONGEST_WAIT_FOR_POINTS = 1f;

    /// <summary>The call of the turn that runs.</summary>
    private Task<ProcessTurnResult> savedTurnTask = Task.FromResult(default(ProcessTurnResult));

    /// <summary>See <see cref="LATE_REPORT_SECONDS"/>.</summary>
    private bool isReportedLate;

    /// <summary>Whether the server lacks a turn, so that its balances and planned outcomes differ from the game's.</summary>
    private bool isOutOfStep;

    /// <summary>Whether the events may have other points than the server, which hasn't answered that question yet.</summary>
    private bool arePointsBehind;
    private Task askingForPoints = Task.CompletedTask;

    private bool isCatchUpPlanned;

    /// <summary>The bank from which the bet was paid. A bank that was read since then may lack the bet, or include the prize already.</summary>
    private Dictionary<string, long> bankOfTurn = [];

    public void SettleSoon()
    {
        isOutOfStep = true;
        CatchUpLater().Forget("Catching up with the server");
    }

    /// <summary>Takes over the server's balances now, or its whole state at the end of the running turn.</summary>
    public void Settle()
    {
        // While outcomes are fetched anew, a pillar stays empty. Between turns, they are as good as before.
        bool hasOutcomes = !isOutOfStep;
        SettleSoon();
        if (router.Exists() && !board.IsTurnInProgress)
            CatchUp(hasOutcomes).Forget("Catching up with the server");
    }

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

        double start = host.Clock.RealTime;
        try
        {
            await savedTurnTask;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isOutOfStep = true;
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

    public Task CatchUp() => CatchUp(hasOutcomes: false);

    private async Task CatchUp(bool hasOutcomes)
    {
        isOutOfStep |= player.virtualCurrency != bankOfTurn;
        if (!isOutOfStep || player.IsInTutorial)
            return;

        double turn = turnStart;
        try
        {
            // The server's bank includes prizes that the treasure still has to show here. Reading it now would count them twice.
            await host.Clock.WaitWhile(() => board.IsGrantingGaeInProgress);

            if (!hasOutcomes)
                await bucketManager.Reset();

            // A refusal that arrives while the bank is being read isn't in that answer yet, so the flag is cleared before the call.
            isOutOfStep = false;
            await TakeOverPoints();
            await player.LoadVirtualCurrencies();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isOutOfStep = true;
            host.Report("The server's state can't be read yet. The game tries again after the next turn, or after a while", failure);
            CatchUpLater().Forget("Catching up with the server");
            return;
        }

        // The pillar's outcome is known already if it wasn't asked for anew, or if the next turn has started meanwhile.
        ShowBooks();
        if (!hasOutcomes && turn == turnStart)
            board.RenewTarget();
    }

    private async Task TakeOverPoints()
    {
        arePointsBehind = true;
        if (askingForPoints.IsCompleted)
            askingForPoints = AskForPoints();
        double start = host.Clock.RealTime;
        await host.Clock.WaitWhile(() => !askingForPoints.IsCompleted && host.Clock.RealTime - start < LONGEST_WAIT_FOR_POINTS);
        if (arePointsBehind)
            CatchUpLater().Forget("Catching up with the events' points");
    }

    private async Task AskForPoints()
    {
        // From the report of a turn on, the server's answer may include points that still have to arrive here.
        Task lastReport = savedTurnTask;
        try
        {
            await events.CatchUp(() => lastReport == savedTurnTask);
            arePointsBehind = lastReport != savedTurnTask;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The events' points can't be read yet: {failure.Message}");
        }
    }

    /// <summary>Tries again after a while, because the player may not play another turn.</summary>
    private async Task CatchUpLater()
    {
        // Before the board is loaded, everything is read anyway.
        if (isCatchUpPlanned || !router.Exists())
            return;

        isCatchUpPlanned = true;
        try
        {
            await host.Clock.Delay(SECONDS_BETWEEN_TRIES, router.UntilDestroyed);
            await host.Clock.WaitWhile(() => (isOutOfStep || arePointsBehind) && board.IsTurnInProgress, router.UntilDestroyed);
        }
        finally
        {
            isCatchUpPlanned = false;
        }

        if (isOutOfStep)
            await CatchUp();
        else if (arePointsBehind)
        {
            await host.Clock.WaitWhile(() => board.IsGrantingGaeInProgress, router.UntilDestroyed);
            await TakeOverPoints();
        }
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
        {
            host.Note($"After the bet the server had {left} steps and the game {steps}, so the game follows it");
            isOutOfStep = true;
        }

        // Both may have no steps left, and yet the server pays fewer coins for a part of the bet.
        isOutOfStep |= result.bet != null || result.found != null || result.is_raid_settled;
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
