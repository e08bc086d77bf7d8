namespace Kestrane.Tarnhold;

/// <summary>It was a good one.</summary>
internal sealed class DuelLoseStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.Lose;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayLoseCelebration();
        return await Rpc.Acknowledge() != null;
    }
}
