namespace Kestrane.Tarnhold;

/// <summary>Finds a rival for the player.</summary>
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
