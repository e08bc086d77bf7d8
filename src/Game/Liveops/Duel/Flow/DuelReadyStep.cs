namespace Kestrane.Tarnhold;

/// <summary>A duel has a clock, so the player says when it starts.</summary>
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
