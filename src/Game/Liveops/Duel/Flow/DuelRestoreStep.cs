using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Offers to save the streak after a loss, as long as another whole duel fits into the event.</summary>
internal sealed class DuelRestoreStep : DuelStepBase
{
    public override bool IsInterruptible => true;
    public override bool CanBeSkipped => true;

    public override bool CanRun() => State == DuelStateType.Restore && Event.IsStreak;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        ShopItem? offer = await Context.Shop.FindDuelSaveYourStreakOffer();
        untilCancelled.ThrowIfCancellationRequested();
        if (offer == null)
            AnalyticsManager.SendError("restore_streak_error", "Promotion not configured");
        else
        {
            // An earlier payment may have reached the server since, and nobody should pay twice.
            if (offer.IsRealMoney() && await Rpc.FetchState() == null)
                return false;
            if (State != DuelStateType.Restore)
                return State != DuelStateType.ApplyRestore || await Rpc.RestoreStreak() != null;

            if (View.HasTimeForDuel && await IsRestored(offer, untilCancelled))
            {
                if (await Rpc.RestoreStreak() == null)
                    return false;

                // A payment that arrives too late saves nothing. The player has got the replacement for it.
                if (State != DuelStateType.Restore)
                    return true;
            }
        }

        if (await Rpc.DeclineRestoreStreak() == null)
            return false;

        View.ShowWins();
        return true;
    }

    private async Task<bool> IsRestored(ShopItem offer, CancellationToken untilCancelled)
    {
        AnalyticsManager.SendRestoreOfferOpened(offer);
        bool isRestored = await View.TryRestoreStreak(offer, untilCancelled);
        AnalyticsManager.SendRestoreOfferClosed(offer, isRestored);
        return isRestored;
    }
}
