namespace Kestrane.Tarnhold;

/// <summary>Leads to the next phase, or out of the event.</summary>
internal sealed class StartNextPhaseStep : DuelStepBase
{
    public override bool CanRun() => State is DuelStateType.None or DuelStateType.EventCompleted or DuelStateType.EventFinished;

    public override Task<bool> Run(CancellationToken untilCancelled)
    {
        Context.FinishPhase();
        return Task.FromResult(true);
    }
}
