namespace Kestrane.Tarnhold;

/// <summary>The event's time is up.</summary>
internal sealed class PlayEventEndStep : DuelStepBase
{
    public override bool CanRun() => State == DuelStateType.EventFinished;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayEventEnd();
        return true;
    }
}
