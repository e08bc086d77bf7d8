using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Takes over the server's books where the game's may differ: balances, the outcomes of the next pillars, and the points of events. That happens at the
/// end of a turn, or after a while if the player takes none, and is repeated until it has succeeded.
/// </summary>
/// <param name="showBooks">Called when the balances have changed.</param>
internal sealed class Settlement(Client client, Player player, BucketManager bucketManager, GameHost host, Action showBooks)
{
    private const float SECONDS_BETWEEN_TRIES = 20f;

    /// <summary>How long a turn waits for the points of the events. Later ones are taken over between two other turns.</summary>
    private const float LONGEST_WAIT_FOR_POINTS = 1f;

    private LiveopsManager events = null!;
    private Router router = null!;
    private GamePlayManager board = null!;

    /// <summary>Whether the server's balances and planned outcomes may differ from the game's.</summary>
    private bool isOutOfStep;

    /// <summary>Whether the events may have other points than the server.</summary>
    private bool arePointsBehind;
    private Task askingForPoints = Task.CompletedTask, settlingLater = Task.CompletedTask;

    /// <summary>The bank from which the last bet was paid. A bank that was read since then may lack the bet, or include the prize already.</summary>
    private Dictionary<string, long> bankOfTurn = [];

    /// <summary>The server's answer to the last turn. From the report on, it may count points that still have to arrive here.</summary>
    private Task lastReport = Task.CompletedTask;
    private int turns;

    public void SetEvents(LiveopsManager running) => events = running;

    public void OnSceneLoaded(Router router, GamePlayManager board) => (this.router, this.board) = (router, board);

    public void BeginTurn() => turns++;
    public void BeginPayment() => bankOfTurn = player.virtualCurrency;
    public void BeginReport(Task answer) => lastReport = answer;

    /// <summary>Has the books settled at the end of the running turn.</summary>
    public void Doubt() => isOutOfStep = true;

    /// <summary>Has the books settled at the end of the running turn, or after a while if there is none.</summary>
    public void SettleSoon()
    {
        isOutOfStep = true;
        TryAgainLater();
    }

    /// <summary>Takes over the balances now, or the whole state at the end of the running turn.</summary>
    public void Settle()
    {
        // While outcomes are fetched anew, a pillar stays empty. Between turns, they are as good as before.
        bool hasOutcomes = !isOutOfStep;
        SettleSoon();
        if (router.Exists() && !board.IsTurnInProgress)
            CatchUp(hasOutcomes).Forget("Catching up with the server");
    }

    /// <summary>Settles the books if they may differ.</summary>
    /// <param name="hasOutcomes">The outcomes of the next pillars are right in any case.</param>
    public async Task CatchUp(bool hasOutcomes = false)
    {
        isOutOfStep |= player.virtualCurrency != bankOfTurn;
        if (!isOutOfStep || player.IsInTutorial)
            return;

        int turn = turns;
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
            host.Report("The server's state can't be read yet. The game tries again after the next turn, or after a while", failure);
            SettleSoon();
            return;
        }

        // The pillar's outcome is known already if it wasn't asked for anew, or if the next turn has started meanwhile.
        showBooks();
        if (!hasOutcomes && turn == turns)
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
            TryAgainLater();
    }

    private async Task AskForPoints()
    {
        Task report = lastReport;
        try
        {
            await events.CatchUp(() => report == lastReport);
            arePointsBehind = report != lastReport;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The events' points can't be read yet: {failure.Message}");
        }
    }

    private void TryAgainLater()
    {
        // Before the board is loaded, everything is read anyway.
        if (settlingLater.IsCompleted && router.Exists())
            (settlingLater = SettleLater()).Forget("Catching up with the server");
    }

    /// <summary>Tries again after a while, because the player may not play another turn. On a device that was left, nobody waits for it.</summary>
    private async Task SettleLater()
    {
        while (isOutOfStep || arePointsBehind)
        {
            await host.Clock.Delay(SECONDS_BETWEEN_TRIES, router.UntilDestroyed);
            await host.Clock.WaitWhile(() => (isOutOfStep || arePointsBehind) && board.IsTurnInProgress, router.UntilDestroyed);
            if (client.IsSessionRevoked)
                return;

            if (isOutOfStep)
            {
                await CatchUp();
            }
            else if (arePointsBehind)
            {
                await host.Clock.WaitWhile(() => board.IsGrantingGaeInProgress, router.UntilDestroyed);
                await TakeOverPoints();
            }
        }
    }
}
