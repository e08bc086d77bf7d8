namespace Kestrane.Tarnhold;

/// <summary>Asks the player whether to go on or to rest.</summary>
internal sealed class DuelRestStep : DuelStepBase
{
    public override bool IsInterruptible => true;
    public override bool CanBeSkipped => true;

    public override bool CanRun() => State is DuelStateType.Matchmaking or DuelStateType.Rest;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        bool isResting = false;
        if (Event.RestEnabled)
        {
            AnalyticsManager.SendRestPopupOpened();
            isResting = await View.TryRest(untilCancelled);
            AnalyticsManager.SendRestSelected(isResting);
        }

        if (!isResting)
            Context.Flow.AppendSteps(new StartMatchmakingStep(), new StartDuelStep(DuelStartSource.CONTINUE_NO_REST));
        return true;
    }
}
