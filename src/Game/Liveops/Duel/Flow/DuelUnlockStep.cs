namespace Kestrane.Tarnhold;

internal sealed class DuelUnlockStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.EventLaunch;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.UnlockBadge();
        return true;
    }
}
