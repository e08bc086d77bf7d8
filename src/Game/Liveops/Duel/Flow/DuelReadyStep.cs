namespace Kestrane.Tarnhold;

/// <summary>Waits until the player starts the duel, because its time runs from then on.</summary>
internal sealed class DuelReadyStep : DuelStepBase
{
    public override bool IsInterruptible => true;
    public override bool CanBeSkipped => true;

    public override bool CanRun() => DuelUtils.IsAwaitingNextDuel(State);

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.AskForStart(untilCancelled);
        return true;
    }
}
