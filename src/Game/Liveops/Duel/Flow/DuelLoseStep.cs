namespace Kestrane.Tarnhold;

internal sealed class DuelLoseStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.Lose;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayLoseCelebration();
        return await Rpc.Acknowledge() != null;
    }
}
