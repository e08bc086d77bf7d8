namespace Kestrane.Tarnhold;

internal sealed class DuelWinStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.Win;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayWinCelebration();
        return await Rpc.Acknowledge() != null || View.IsGrandPrizePending;
    }
}
