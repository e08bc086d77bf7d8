using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Puts duels into a certain state, for developers. A public server refuses these calls.</summary>
public sealed partial class DuelEventsManager
{
    public bool IsDuelActive => eventsView is { StateType: DuelStateType.Active } && !flowRunner.IsRunning;
    public bool CanResetRestoreLedger => Event is { IsActive: true, IsStreak: true };
    public bool CanSkipChainIteration => Event is { IsActive: true, IsConsecutive: true } run && !run.IsLastPhase();

    /// <param name="outcome">One of <see cref="DuelOutcome"/>.</param>
    public async Task ForceDuelOutcome(string outcome)
    {
        if (IsDuelActive && await Order(duels => duels.CheatForceDuelOutcome(outcome)))
            await OnDuelEnded();
    }

    public async Task SetWinCount(int wins)
    {
        if (eventsView is { } view && await Order(duels => duels.CheatSetDuelWins(wins)))
            view.ShowWins();
    }

    public async Task SetTaskProgress(long progress)
    {
        if (IsDuelActive)
            await Order(duels => duels.CheatSetDuelProgress(Math.Clamp(progress, 0, eventsView!.TaskGoal)));
    }

    public async Task SetDuelTimeRemaining(int seconds)
    {
        if (IsDuelActive)
            await Order(duels => duels.CheatSetDuelTimeRemaining(seconds));
    }

    public async Task<bool> ResetRestoreLedger() => CanResetRestoreLedger && await Order(duels => duels.CheatResetDuelRestoreLedger());

    /// <param name="state">One of <see cref="DuelStatus"/>.</param>
    public async Task<bool> SetDuelState(string state)
    {
        if (!IsEventActive || !await Order(duels => duels.CheatSetDuelState(state)))
            return false;

        if (DuelMockService.MocksActive)
            await ReloadDuelView();
        return true;
    }

    public async Task<bool> SkipChainIteration() => CanSkipChainIteration && await Order(duels => duels.CheatSkipDuelChainIteration());

    public async Task<bool> SetTutorialCompleted(bool completed) =>
        IsEventActive && await Order(duels => duels.CheatSetDuelTutorialCompleted(completed));

    /// <summary>Builds the duel's views anew, with the server's state.</summary>
    public async Task ReloadDuelView()
    {
        if (flowRunner.IsRunning || eventsView is not { } view)
            return;

        view.StopDuelProgress();
        End();
        Show();
        await initStateTask;
    }

    /// <summary>Changes only the visible countdown.</summary>
    public void SetEventSecondsRemaining(int seconds)
    {
        if (eventsView is { IsEventWindowClosed: false, StateType: not DuelStateType.Active } && !flowRunner.IsRunning)
            Timer.StartTimer(Math.Max(0, seconds));
    }

    private async Task<bool> Order(Func<DuelApi, Task<DuelStateResponse?>> call) =>
        await rpcGateway.RunAndApply(() => call(Frame.Client.DuelRpc)) != null;
}
