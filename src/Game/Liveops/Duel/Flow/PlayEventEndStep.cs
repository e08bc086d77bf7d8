namespace Kestrane.Tarnhold;

/// <summary>Closes the event when its time is up.</summary>
internal sealed class PlayEventEndStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.EventFinished;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayEventEnd();
        return true;
    }
}
