namespace Kestrane.Tarnhold;

internal sealed class EventClaimGrandPrizeStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.EventCompleted || View.IsGrandPrizePending;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayCompletionCelebration();
        return await Rpc.Acknowledge() != null;
    }
}
