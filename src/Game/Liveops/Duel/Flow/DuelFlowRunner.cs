namespace Kestrane.Tarnhold;

/// <summary>Runs one ceremony at a time. Its steps depend on the duel's state, which they change in turn.</summary>
internal sealed class DuelFlowRunner
{
    private readonly LinkedList<DuelStepBase> chain = [];
    private LinkedListNode<DuelStepBase>? active;
    private DuelFlowContext? context;
    private CancellationTokenSource? stepCancellation;
    private DuelStepBase? currentStep;
    private bool eventEndRequested;

    public bool IsRunning { get; private set; }

    /// <summary>False when a step has failed.</summary>
    public async Task<bool> Run(DuelFlowContext given)
    {
        if (IsRunning)
            return true;

        DuelStepBase[] steps = FindSteps(given);
        if (steps.Length == 0)
        {
            given.AnalyticsManager.SendError("ceremony_flow_runner_error", $"Flow is empty for {given.StateType}");
            return true;
        }

        (IsRunning, context, eventEndRequested) = (true, given, false);
        chain.Clear();
        foreach (DuelStepBase step in steps)
        {
            step.Context = given;
            chain.AddLast(step);
        }

        try
        {
            for (active = chain.First; active != null; Advance())
            {
                if (eventEndRequested && active.Value.CanBeSkipped)
                {
                    EndEvent();
                    continue;
                }

                await given.SceneGate.WaitForMainBoard();
                if (active.Value.CanRun() && !await RunStep(active.Value))
                    return false;
            }

            return true;
        }
        finally
        {
            stepCancellation?.Dispose();
            (IsRunning, active, context, stepCancellation, currentStep, eventEndRequested) = (false, null, null, null, null, false);
        }
    }

    /// <summary>Requests the end of the event, which follows as soon as the current step allows it.</summary>
    public void RequestEventEnd()
    {
        eventEndRequested = true;
        if (currentStep is { IsInterruptible: true })
            EndEvent();
    }

    /// <summary>Adds steps right after the current one.</summary>
    public void AppendSteps(params DuelStepBase[] steps)
    {
        if (active == null)
            return;

        LinkedListNode<DuelStepBase> last = active;
        foreach (DuelStepBase step in steps)
        {
            step.Context = context!;
            last = chain.AddAfter(last, step);
        }
    }

    private static DuelStepBase[] FindSteps(DuelFlowContext context) => context.StateType switch
    {
        DuelStateType.EventLaunch => FindStart(context, DuelStartSource.AUTO_FIRST_DUEL),
        DuelStateType.Matchmaking => FindStart(context, DuelStartSource.CONTINUE_NO_REST),
        DuelStateType.Rest => FindStart(context, DuelStartSource.BADGE_TAP),
        DuelStateType.Win =>
            [new DuelWinStep(), new EventClaimGrandPrizeStep(), new PlayEventEndStep(), new DuelRestStep(), new StartNextPhaseStep()],
        DuelStateType.Lose or DuelStateType.Restore =>
            [new DuelLoseStep(), new DuelRestoreStep(), new DuelRestStep(), new PlayEventEndStep(), new StartNextPhaseStep()],
        DuelStateType.EventCompleted => [new EventClaimGrandPrizeStep(), new PlayEventEndStep(), new StartNextPhaseStep()],
        DuelStateType.EventFinished => [new PlayEventEndStep(), new StartNextPhaseStep()],
        _ => [],
    };

    /// <summary>Returns the steps that start a duel. The event's end is among them, because the server may close the event instead.</summary>
    private static DuelStepBase[] FindStart(DuelFlowContext context, string source) =>
    [
        .. context.NeedPlayUnlock ? (DuelStepBase[])[new DuelUnlockStep()] : [],
        new DuelShowEntryPopupStep(), new StartMatchmakingStep(), new DuelReadyStep(), new StartDuelStep(source), new PlayEventEndStep(),
        new StartNextPhaseStep(),
    ];

    private async Task<bool> RunStep(DuelStepBase step)
    {
        currentStep = step;
        stepCancellation?.Dispose();
        stepCancellation = new CancellationTokenSource();
        CancellationToken token = stepCancellation.Token;
        try
        {
            return await step.Run(token);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            return true;
        }
        finally
        {
            currentStep = null;
        }
    }

    private void Advance()
    {
        if (eventEndRequested && active!.Next == null)
            EndEvent();
        active = active!.Next;
    }

    /// <summary>
    /// Replaces all remaining steps by the event's end. A duel that has begun in this ceremony goes on, because its result leads to the end.
    /// </summary>
    private void EndEvent()
    {
        eventEndRequested = false;
        if (context!.StateType is DuelStateType.Active or DuelStateType.Win or DuelStateType.Lose)
            return;

        context.View.MarkEventWindowClosed();
        while (active!.Next != null)
            chain.Remove(active.Next);
        AppendSteps(new PlayEventEndStep(), new StartNextPhaseStep());
        stepCancellation?.Cancel();
    }
}
