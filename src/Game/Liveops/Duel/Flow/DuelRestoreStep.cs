using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The streak can be saved for a few gems.</summary>
internal sealed class DuelRestoreStep : DuelStepBase
{
    private const string OFFER_CLASS = "DuelSaveYourStreak";

    public override bool IsInterruptible => true;
    public override bool CanBeSkipped => true;

    public override bool CanRun() => State == DuelStateType.Restore && Event.IsStreak;

    public override async Task<bool> Run(CancellationToken untilCancelled)
    {
        ShopItem? offer = await FindOffer();
        untilCancelled.ThrowIfCancellationRequested();
        if (offer == null)
            AnalyticsManager.SendError("restore_streak_error", "Promotion not configured");
        else
        {
            AnalyticsManager.SendRestoreOfferOpened(offer);
            bool isRestored = await View.TryRestoreStreak(offer, untilCancelled);
            AnalyticsManager.SendRestoreOfferClosed(offer, isRestored);
            if (isRestored)
                return await Rpc.RestoreStreak() != null;
        }

        if (await Rpc.DeclineRestoreStreak() == null)
            return false;

        View.ShowWins();
        return true;
    }

    /// <summary>The store was last read before the event was there, perhaps.</summary>
    private async Task<ShopItem?> FindOffer()
    {
        if (Find() is { } known)
            return known;

        await Context.Shop.UpdateStoreItems(updateBadge: false);
        return Find();

        ShopItem? Find() => Context.Shop.GetShop.ByType(PromotionTypeDescription.PACK).Find(item =>
            Context.Shop.GetActiveBundle(item)?.GetBundleItemByType(OFFER_CLASS) != null);
    }
}
