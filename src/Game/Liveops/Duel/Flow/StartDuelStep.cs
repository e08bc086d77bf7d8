namespace Kestrane.Tarnhold;

/// <param name="source">One of <see cref="DuelStartSource"/>.</param>
internal sealed class StartDuelStep(string source) : DuelStepBase
{
    public override bool CanBeSkipped => true;

    public override bool CanRun() => DuelUtils.IsAwaitingNextDuel(State) && !View.IsPutOff;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        if (State == DuelStateType.Rest)
            await Rpc.CompleteRest();
        if (await Rpc.StartDuel(View.CurrentState?.duel?.id) is not { } reply)
            return false;

        View.ResolveServerState(reply);
        if (State != DuelStateType.Active)
            return true;

        AnalyticsManager.SendDuelStart(View.CurrentMission, source);
        await View.StartDuel(withAnimation: true);
        return true;
    }
}
