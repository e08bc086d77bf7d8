namespace Kestrane.Tarnhold;

internal sealed class StartMatchmakingStep : DuelStepBase
{
    public override bool CanBeSkipped => true;

    public override bool CanRun() => DuelUtils.IsAwaitingNextDuel(State);

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        await View.PlayMatchmaking(GetEventStartSource());
        return true;
    }
}
