namespace Kestrane.Tarnhold;

/// <summary>Removes the badge's padlock.</summary>
internal sealed class DuelUnlockStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.EventLaunch;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.UnlockBadge();
        return true;
    }
}
